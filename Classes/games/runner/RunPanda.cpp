#include "games/runner/RunPanda.h"

#include <algorithm>
#include <cmath>

#include "Young/Effects.h"
#include "Young/Sound.h"

using namespace engine;

namespace {

constexpr float feet = -Run::radius;      // from the body's middle
constexpr float stride = 230, poses = 12; // points for a whole one
constexpr const char* strides[] = {"runner/run_1.png", "runner/run_2.png",  "runner/run_3.png",  "runner/run_4.png",
                                   "runner/run_5.png", "runner/run_6.png",  "runner/run_7.png",  "runner/run_8.png",
                                   "runner/run_9.png", "runner/run_10.png", "runner/run_11.png", "runner/run_12.png"};
constexpr const char* wings[] = {"runner/bird_1.png", "runner/bird_2.png", "runner/bird_3.png", "runner/bird_2.png"};
constexpr int feels = 1; // the action of being squashed

} // namespace

std::vector<const char*> DullMonkeyDrive::pictures() {
    std::vector<const char*> all{"runner/rise.png",  "runner/jump.png",  "runner/fall.png",     "runner/glide.png",
                                 "runner/hang.png",  "runner/drop.png",  "runner/hit.png",      "runner/sit.png",
                                 "runner/stand.png", "runner/cheer.png", "runner/umbrella.png", "runner/guard.png"};
    all.insert(all.end(), std::begin(strides), std::end(strides));
    return all;
}

bool DullMonkeyDrive::init() {
    const auto part = [this](const char* picture, int z, Point at) {
        const auto made = create<Sprite>(picture);
        made->setPosition(at);
        add(made, z);
        return made;
    };
    shadow = part("runner/shadow.png", -3, {});
    bird = part("runner/bird_1.png", -2, {4, -40});
    umbrella = part("runner/umbrella.png", -1, {62, 18});
    umbrella->setAnchor({0.5f, 0});
    body = create<Sprite>("runner/run_1.png");
    body->setAnchor({0.5f, 0.06f}); // on its feet
    body->setPosition(0, feet);
    add(body, 0);
    guard = part("runner/guard.png", 1, {0, 22});
    field = part("runner/pull.png", -2, {0, 10});
    field->run(forever(rotateBy(2, 360)));
    clear();
    return true;
}

void DullMonkeyDrive::clear() {
    stopActions();
    body->stopActions();
    body->setScale(1);
    body->setRotation(0);
    body->setOpacity(255);
    body->setPosition(0, feet);
    umbrella->setScale(0);
    setZ(5);
    fallen = false;
    highest = 0;
}

const char* DullMonkeyDrive::pose(const Run& run) const {
    constexpr float fast = 350, slow = -150;
    switch (run.state) {
        case Run::running:
            if (run.inTheAir()) return run.floats() ? "runner/glide.png" : "runner/fall.png";
            return strides[int(std::fmod(std::max(run.at(), 0.f), stride) / stride * poses) % int(poses)];
        case Run::standing:
            return "runner/stand.png";
        case Run::jumping:
            return run.speed > fast ? "runner/rise.png" : run.speed > slow ? "runner/jump.png" : "runner/fall.png";
        case Run::falling:
            return "runner/fall.png";
        case Run::gliding:
            return "runner/glide.png";
        case Run::down:
            return "runner/hit.png";
        case Run::hanging:
            return "runner/hang.png";
        case Run::riding:
            return "runner/sit.png";
        case Run::finished:
            return "runner/cheer.png";
        case Run::dropping:
            return "runner/drop.png";
    }
    return "runner/stand.png";
}

void DullMonkeyDrive::show(const Run& run, Seconds ahead) {
    constexpr float leans = 0.012f, most = 12;
    const char* now = pose(run);
    if (now != posed) body->setPicture(posed = now);
    if (fallen) return; // it falls by itself
    const float rises = run.inTheAir() && run.state != Run::hanging ? run.speed * ahead : 0;
    setPosition(run.x, run.y + rises);

    const bool flies = run.state == Run::riding, glides = run.floats();
    if (!body->actions()) body->setRotation(run.inTheAir() && !flies ? std::clamp(-run.speed * leans, -most, most) : 0);
    bird->setVisible(flies);
    if (flies) bird->setPicture(wings[int(run.time * (run.speed > 0 ? 16 : 7)) % 4]);
    umbrella->setVisible(glides);
    if (glides)
        umbrella->setRotation(5 * std::sin(float(run.time) * 3));
    else
        umbrella->setScale(0);
    if (glides && umbrella->scale().x == 0) umbrella->run(ease(Ease::backOut, scaleTo(0.2f, 1)));
    guard->setVisible(run.shieldLeft() > 1.5f ||
                      std::fmod(run.shieldLeft(), 0.3f) > 0.15f); // it flickers before it ends
    field->setVisible(run.magnetLeft() > 1.5f || std::fmod(run.magnetLeft(), 0.3f) > 0.15f);
    highest = run.inTheAir() ? std::max(highest, run.y) : run.y;
    showShadow(run);

    const int foot = int(run.at() / (stride / 2));
    if (run.state != Run::running || run.inTheAir() || foot == step) return;
    step = foot;
    if (step % 2) playSoundHelp("quillmoor_wou_careless");
    dust(1);
}

/// On whatever lies below.
void DullMonkeyDrive::showShadow(const Run& run) {
    constexpr float farthest = 420;
    float floor = -1000;
    for (const RunThing& thing : run.things) {
        if (thing.left > run.at()) break;
        if (thing.kind > RunKind::plank || thing.right() < run.at() || thing.top() > run.y) continue;
        floor = std::max(floor, thing.top());
    }
    const float high = run.y + feet - floor;
    shadow->setVisible(high < farthest);
    shadow->setPosition(0, feet - high + 2);
    shadow->setScale(std::max(0.35f, 0.8f - high / farthest * 0.5f));
}

void DullMonkeyDrive::squash(float wide, float high) {
    body->stopAction(feels);
    body->run(sequence({scaleTo(0.05f, wide, high), ease(Ease::backOut, scaleTo(0.22f, 1, 1))}), feels);
}

void DullMonkeyDrive::dust(int puffs) {
    for (int i = 0; i < puffs; i++) {
        const auto puff = create<Sprite>("runner/puff.png");
        const float side = i % 2 ? 1 : -1;
        puff->setPosition(position() + Point{-14 + side * 10 * float(i), feet + 8});
        puff->setScale(0.3f + 0.08f * float(i));
        puff->setOpacity(200);
        parent()->add(puff, z() - 1);
        constexpr Seconds lives = 0.4f;
        puff->run(sequence({together({moveBy(lives, {-150 + side * 46 * float(i > 0), 14 + 6 * float(i)}),
                                      scaleTo(lives, 0.9f), fadeOut(lives)}),
                            removeSelf()}));
    }
}

void DullMonkeyDrive::hear(const Run& run, const RunNews& news) {
    constexpr float deep = 120;
    switch (news.what) {
        case RunNews::jumps:
            dust(2);
            [[fallthrough]];
        case RunNews::flaps:
        case RunNews::letsGo:
            return squash(0.86f, 1.16f);
        case RunNews::bounces:
        case RunNews::springs:
        case RunNews::stomps:
            return squash(0.76f, 1.28f);
        case RunNews::lands: {
            const float hard = std::clamp((highest - run.y) / (3 * deep), 0.f, 1.f);
            squash(1.1f + 0.16f * hard, 0.9f - 0.18f * hard);
            return dust(hard > 0.3f ? 4 : 2);
        }
        case RunNews::drops:
            body->run(rotateBy(0.25f, 360));
            return;
        case RunNews::shields:
            body->run(repeat(10, sequence({fadeTo(0.1f, 128), fadeTo(0.1f, 255)})));
            return;
        case RunNews::falls:
            return fall(false);
        case RunNews::splashes:
            return fall(true);
        default:
            return;
    }
}

/// Off its feet, or into the water.
void DullMonkeyDrive::fall(bool inWater) {
    constexpr int behindWater = 0;
    fallen = true;
    for (const NodePtr& part : {shadow, umbrella, guard, field, NodePtr(bird)}) part->setVisible(false);
    body->stopActions();
    body->setScale(1);
    if (inWater) {
        setZ(behindWater);
        run(sequence({ease(Ease::sineOut, moveBy(0.5f, {20, -90}))}));
        return;
    }
    const float down = std::max(position().y + feet - RunLevel::floor, 0.f);
    run(jumpBy(0.55f, {-70, -down}, 90));
    body->run(sequence({rotateBy(0.5f, -340), rotateTo(0.1f, 0)}));
}
