/*
 * Turns the state of a run into pictures. show() shifts this layer by the scroll, so that its
 * children lie in level coordinates, then makes sprites for things about to enter the screen and
 * moves or removes those listed in shown. hear() plays what has happened to a thing; where the
 * sprite is to fly off, take() first drops it from shown, so that show() no longer moves it. For
 * that farewell to be seen, hear() must come before the show() that finds the thing gone. After
 * clear(), the next show() starts again from the first thing.
 */
#include "games/runner/RunThings.h"

#include <algorithm>
#include <cmath>

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "games/runner/RunStrip.h"
#include "shell/VisibleSize.h"

using namespace engine;
using enum RunKind;

namespace {

// These serve as the z of the children, so their order is the order of drawing: what is put
// behindWater is covered by the water strip wherever the two overlap.
enum Depth { behindWater, inWater, land, standing, flying }; // water and what lies on it

enum Way {
    rests,
    floats, // up and down a little
    walks,
    rolls,
    leaps,
    swims,
    gushes
};

/// The picture's middle lies so far from that of the body.
struct Looks {
    RunKind kind;
    const char* picture;
    Point from;
    Depth depth = standing;
    Way way = rests;
};
// looksOf() expects a row for each kind that appear() doesn't draw as a strip, so a new kind needs
// one here. Two kinds may share a picture, as turtle and ashore do.
constexpr Looks allLooks[] = {
    {plank, "runner/plank.png", {0, 1}, land},
    {box, "runner/box.png", {0, -3}},
    {cask, "runner/cask.png", {0, -1}},
    {stump, "runner/stump.png", {0, -6}},
    {stone, "runner/stone.png", {0, -2}},
    {rolling, "runner/rolling.png", {}, standing, rolls},
    {fish, "runner/fish.png", {}, behindWater, leaps},
    {snake, "runner/snake.png", {-6, 4}, standing, walks},
    {lady, "runner/lady.png", {-4, 10}, standing, walks},
    {dinosaur, "runner/dinosaur.png", {4, 1}, standing, walks},
    {mushroom, "runner/mushroom.png", {0, -5}},
    {fountain, "runner/fountain.png", {0, 3}, behindWater, gushes},
    {turtle, "runner/turtle.png", {0, -20}, inWater, swims},
    {ashore, "runner/turtle.png", {0, -20}, inWater, swims},
    {bell, "runner/bell.png", {0, 4}, flying},
    {banana, "runner/banana.png", {}, flying, floats},
    {loose, "runner/banana.png", {}, flying, floats},
    {bunch, "runner/bunch.png", {}, flying, floats},
    {shield, "runner/shield.png", {}, flying, floats},
    {magnet, "runner/magnet.png", {}, flying, floats},
    {bird, "runner/bird_1.png", {}, flying, floats},
};

const Looks& looksOf(RunKind kind) {
    return *std::ranges::find(allLooks, kind, &Looks::kind);
}

constexpr int aboveAll = 7;
constexpr float ropeLong = 700; // it hangs from somewhere above the screen

} // namespace

std::vector<const char*> LayerLevelGac::pictures() {
    std::vector<const char*> all{"runner/ground.png", "runner/turf.png", "runner/water.png",
                                 "runner/peel.png",   "runner/chip.png", "runner/pole.png"};
    for (const Looks& looks : allLooks) all.push_back(looks.picture);
    return all;
}

bool LayerLevelGac::init() {
    clear();
    return true;
}

// Setting next to 0 is what makes show() plant the flag again and bring the things from the first
// one on.
void LayerLevelGac::clear() {
    removeChildren();
    shown.clear();
    pulled.clear();
    rung = {};
    next = 0;
    const auto wave = engine::pictures::find("runner/water.png");
    // Whole waves, with at least two to spare: a screen 1000 wide and a wave of 200 give 7 waves,
    // 1400 in all. The spare ones make up for the water beginning left of the screen in show().
    const float wide = wave->size.width * std::ceil(float(designWidth) / wave->size.width + 2);
    water = create<RunStrip>(RunStrip::Pictures{.middle = wave}, wide);
    add(water, inWater);
}

void LayerLevelGac::show(const Run& run, Seconds ahead) {
    constexpr float early = 160, wave = 200, surface = 70;
    const float scroll = run.scroll + run.groundPace() * ahead;
    if (!next) flag(run);
    time = float(run.time);
    setPosition(-scroll, 0);
    // The water follows the screen in jumps of 200, which go unseen as long as the picture repeats
    // at that width. At scroll 499 it lies at 200, at 500 it lies at 400; so, apart from the sway
    // of 12, it begins 100 to 300 left of the screen.
    water->setPosition(std::floor(scroll / wave - 0.5f) * wave + 12 * std::sin(time * 1.7f),
                       surface + 2 * std::sin(time * 2.3f));

    swing(run);
    pull(run);
    // The loop stops at the first thing that is still too far off, so run.things has to be sorted
    // by left edge.
    const int all = int(run.things.size());
    while (next < all && run.things[size_t(next)].left < scroll + run.screenWidth + early) appear(run, next++);
    std::erase_if(shown, [&](const Shown& one) {
        const RunThing& thing = run.things[size_t(one.thing)];
        const bool passed = thing.right() < scroll - early;
        if (passed || thing.gone) {
            one.node->remove();
            return true;
        }
        move(one, thing);
        return false;
    });
}

void LayerLevelGac::appear(const Run& run, int index) {
    const RunThing& thing = run.things[size_t(index)];
    // This relies on the order of RunKind: what comes up to mud, save the plank, is a strip.
    // Strips aren't entered in shown, so they are neither moved nor taken away before clear().
    if (thing.kind <= mud && thing.kind != plank) {
        add(strip(thing), thing.kind == mud ? standing : land);
        return;
    }
    const Looks& looks = looksOf(thing.kind);
    const auto node = create<Sprite>(looks.picture);
    const Point from = looks.from;
    if (thing.kind == bell) {
        const auto rope = create<Sprite>("runner/rope.png");
        // The rope is a child of the bell and is held at its lower end, so it tilts along when
        // swing() turns the bell.
        rope->setSize({rope->size().width, ropeLong});
        rope->setAnchor({0.5f, 0});
        rope->setPosition(node->size().width / 2, node->size().height - 8);
        node->add(rope, -1);
    }
    if (thing.kind == bird) node->setScale(0.6f);
    node->setPosition(Point{thing.x, thing.y} + from);
    // A loose banana stays hidden until move() finds it awake.
    node->setVisible(thing.kind != loose);
    // A standing thing whose foot is more than 10 below the floor goes behind the waves instead of
    // in front of them.
    const bool inTheWater = looks.depth == standing && thing.y - thing.halfHeight < RunLevel::floor - 10;
    add(node, inTheWater ? behindWater : looks.depth);
    shown.push_back({index, node, from});
}

NodePtr LayerLevelGac::strip(const RunThing& thing) const {
    using P = RunStrip::Pictures;
    const float long_ = 2 * thing.halfWidth;
    P its;
    float x = thing.left, y = thing.top(), wide = long_;
    if (thing.kind == ground) {
        its = {engine::pictures::find("runner/ground_left.png"), engine::pictures::find("runner/ground.png"),
               engine::pictures::find("runner/ground_right.png")};
    } else if (thing.kind == cloud) {
        its = {.left = engine::pictures::find("runner/turf_left.png"),
               .middle = engine::pictures::find("runner/turf.png"),
               .mirrored = true};
    } else {
        its = {.middle = engine::pictures::find(long_ > 300 ? "runner/mud_2.png" : "runner/mud_1.png")};
        y -= 6; // it lies on the grass
    }
    const auto made = create<RunStrip>(its, wide);
    made->setPosition(x, y);
    return made;
}

void LayerLevelGac::move(const Shown& one, const RunThing& thing) {
    const Looks& looks = looksOf(thing.kind);
    const Point at = Point{thing.x, thing.y} + one.from;
    // Keeps neighbours from swaying in step: homes 100 apart differ by 1.3 radians.
    const float phase = thing.home * 0.013f;
    switch (looks.way) {
        case rests:
            return;
        case floats: {
            if (thing.kind == loose && thing.awake < 0) return;
            one.node->setVisible(true);
            // One of a bunch flies to its place first.
            const float part = thing.kind == loose ? thing.awake * 1050 / (thing.x - thing.home) : 1;
            const Point start{thing.home, thing.y + (thing.x - thing.home) * 30 / 105};
            const Point place = part < 1 ? start + (at - start) * part : at;
            one.node->setPosition(place + Point{0, 4 * std::sin(time * 4 + phase)});
            return;
        }
        case walks:
            // The sign of the x scale mirrors the picture for the other direction, so the squash
            // may touch y alone.
            one.node->setScale(thing.direction < 0 ? 1.f : -1.f, 1 + 0.035f * std::sin(time * 13 + phase));
            one.node->setRotation(thing.awake < 0 ? 0 : 3 * std::sin(time * 6.5f + phase));
            break;
        case rolls:
            // 100 units of way turn it by 127 degrees, which is rolling without sliding for a
            // radius of about 45.
            one.node->setRotation((thing.x - thing.home) * 1.27f);
            break;
        case leaps: {
            constexpr float top = 0.55f, fin = 78;
            // Negative while the fish still waits; then a fin sways 14 to either side at a fixed
            // height. After that the angle falls from 60.5 degrees at the start of the leap
            // through 0 at 0.55 to -60, where the clamp holds it from about 1.1 on.
            const float part = thing.awake - Run::fishWaits;
            const bool waits = part < 0;
            one.node->setPicture(waits ? "runner/fin.png" : looks.picture);
            one.node->setRotation(waits ? 0 : std::clamp((top - part) * 110, -60.f, 70.f));
            one.node->setPosition(waits ? Point{at.x + 14 * std::sin(time * 2.2f + phase), fin} : at);
            return;
        }
        case swims:
            one.node->setPosition(at + Point{0, 3 * std::sin(time * 3 + phase)});
            return;
        case gushes:
            one.node->setScale(1 + 0.04f * std::sin(time * 9 + phase), 1 + 0.07f * std::sin(time * 11 + phase));
            return;
    }
    one.node->setPosition(at);
}

/// The bell goes with the panda, and swings back when it lets go.
void LayerLevelGac::swing(const Run& run) {
    constexpr Point hand{64, 44};
    constexpr float degrees = 57.3f;
    if (!rung.node) return;
    if (run.state == Run::hanging) {
        rung.node->setPosition(Point{run.at(), run.y} + hand);
        // Tilts the rope so that its upper end stays roughly where it hung: a bell carried 70 to
        // the right turns by -70 / 700 * 57.3, about -5.7 degrees.
        rung.node->setRotation((rung.from.x - rung.node->position().x) / ropeLong * degrees);
        return;
    }
    const auto back = [this](Seconds takes, float part) {
        const Point aside{(rung.node->position().x - rung.from.x) * part, 0};
        return ease(Ease::sineInOut,
                    together({moveTo(takes, rung.from + aside), rotateTo(takes, -aside.x / ropeLong * degrees)}));
    };
    // Let go 70 to the right, the bell swings to 35 on the left, 14 on the right, then to rest.
    // Emptying rung afterwards makes sure that the next show() doesn't start this again.
    rung.node->run(sequence({back(0.9f, -0.5f), back(0.8f, 0.2f), back(0.7f, 0)}));
    rung = {};
}

/// What the magnet has caught flies to the panda, wherever that is by then, and on to the counter.
void LayerLevelGac::pull(const Run& run) {
    constexpr Seconds flies = 0.3f;
    constexpr Point counter{58, 676};
    const Point panda{run.at(), run.y};
    std::erase_if(pulled, [&](const Pulled& one) {
        const float part = (time - one.since) / flies;
        // Squaring the part makes the flight start slowly: after half the time, a quarter of the
        // way is done. The target is read anew from the run at each call.
        one.node->setPosition(one.from + (panda - one.from) * std::min(part * part, 1.f));
        if (part < 1) return false;
        playSoundHelp("quillmoor_blo_season");
        one.node->remove();
        // The parent isn't shifted by the scroll, so the place is now run.x, not run.at(). The
        // pointer in the list keeps the node alive between remove() and add().
        one.node->setPosition(run.x, run.y);
        parent()->add(one.node, aboveAll);
        one.node->run(sequence({together({moveTo(flies, counter), scaleTo(flies, 0.5f)}), removeSelf()}));
        return true;
    });
}

/// The thing's picture, which leads a life of its own from now on.
std::shared_ptr<Sprite> LayerLevelGac::take(int thing) {
    const auto one = std::ranges::find(shown, thing, &Shown::thing);
    // Null for a strip, or for a thing whose picture is already taken or removed; hear() tests for
    // it, and for the bell swing() does.
    if (one == shown.end()) return nullptr;
    const auto node = one->node;
    shown.erase(one);
    return node;
}

void LayerLevelGac::flag(const Run& run) {
    constexpr float beside = 43;
    const Point foot{run.goal + beside, RunLevel::floor};
    const auto pole = create<Sprite>("runner/pole.png");
    pole->setPosition(foot + Point{0, 100});
    add(pole, standing);
    const auto cloth = create<Sprite>("runner/cloth.png");
    cloth->setAnchor({0.03f, 0.5f});
    cloth->setPosition(foot + Point{4, 148});
    cloth->run(
        forever(sequence({ease(Ease::sineInOut, skewTo(0.7f, 0, 5)), ease(Ease::sineInOut, skewTo(0.7f, 0, -5))})));
    add(cloth, standing);
}

void LayerLevelGac::hear(const Run& run, const RunNews& news) {
    // A negative index is news that concerns no thing, so there is nothing to show here.
    if (news.thing < 0) return;
    const RunThing& thing = run.things[size_t(news.thing)];
    const Point at{thing.x, thing.y};
    const auto sparks = [&](const char* file, Point place) {
        addGladEffect(*this, file, place, {0.5f, 0.5f}, 1)->setZ(flying);
    };
    switch (news.what) {
        case RunNews::bursts:
            sparks("particles/run_chips.json", at);
            break;
        case RunNews::leaps:
        case RunNews::dives:
            sparks("particles/run_ripple.json", {thing.x, RunLevel::water + 30});
            break;
        case RunNews::picks: {
            const auto peel = create<Sprite>("runner/peel.png");
            peel->setPosition(at);
            add(peel, flying);
            peel->setScale(0.8f);
            peel->run(sequence({together({jumpBy(1, {-300, -300}, 250), rotateBy(1, 720)}), removeSelf()}));
            break;
        }
        case RunNews::pulls:
            if (const auto node = take(news.thing)) pulled.push_back({node, node->position(), time});
            break;
        case RunNews::grabs:
            // In rung, from holds the thing's place in the level, not the picture's offset as in
            // shown; swing() measures the rope's tilt and the way back from it.
            rung = {news.thing, take(news.thing), at};
            break;
        case RunNews::gives:
            if (const auto node = take(news.thing)) {
                node->run(sequence({wait(0.07f), ease(Ease::sineIn, moveBy(1.3f, {0, -720})), removeSelf()}));
            }
            break;
        case RunNews::stomps:
            if (const auto node = take(news.thing)) {
                node->setZ(flying);
                // Upside down, but with the x scale kept, so that a walker falls facing the way it
                // went.
                node->setScale(node->scale().x, -1);
                node->run(sequence({jumpBy(1, {0, -700}, 300), removeSelf()}));
            }
            break;
        case RunNews::bounces:
            if (const auto one = std::ranges::find(shown, news.thing, &Shown::thing); one != shown.end()) {
                // The sprite stays in shown here. Stopping the last squeeze first keeps two
                // bounces in quick succession from pulling at the same scale.
                one->node->stopActions();
                one->node->run(sequence({scaleTo(0.05f, 1.12f, 0.7f), ease(Ease::backOut, scaleTo(0.3f, 1, 1))}));
            }
            break;
        case RunNews::takes:
            if (const auto node = take(news.thing)) {
                node->run(sequence({together({scaleTo(0.1f, 4), fadeOut(0.1f)}), removeSelf()}));
            }
            break;
        default:
            break;
    }
}
