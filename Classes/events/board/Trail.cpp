#include "events/board/Trail.h"

#include <algorithm>
#include <numbers>
#include <random>

#include "Young/Sound.h"
#include "engine/audio/Audio.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Touch.h"

using namespace engine;

namespace {

// The country's ground as it is seen: things are as large as drawn at its near edge, and half as large at the far one.
constexpr float nearEdge = -190, farEdge = 45;
constexpr float flat = 0.5f; // a step into the distance is so much shorter on the screen than one aside

constexpr int inFront = 1000;
constexpr int between = 4;     // places on the way for each stone
constexpr float apart = 105;   // from stone to stone
constexpr int bend = 18;       // stones until the way is near again
constexpr float swing = 1.25f; // how far it turns away, in radians

constexpr float sizeAt(float y) {
    return 1 - 0.5f * (y - nearEdge) / (farEdge - nearEdge);
}

/// So far behind the near edge, as things look smaller and smaller.
float heightOf(float distance) {
    constexpr float shrinks = 0.5f / (farEdge - nearEdge);
    return nearEdge + (1 - std::exp(-shrinks * flat * distance)) / shrinks;
}

/// A river's line: its direction swings like a pendulum.
std::vector<Point> windingWay(int stones) {
    constexpr float step = apart / between;
    std::vector<Point> all{{0, nearEdge}};
    float distance = 0;
    for (int i = 1; i <= stones * between; i++) {
        const float phase = 2 * std::numbers::pi_v<float> * (float(i) - 0.5f) / (bend * between);
        const float direction = swing * std::sin(phase);
        distance += std::sin(direction) * step;
        all.push_back({all.back().x + std::cos(direction) * step, heightOf(distance)});
    }
    return all;
}

} // namespace

bool Trail::init(int stones, const std::vector<StoneLook>& all) {
    way = windingWay(stones);
    looks.assign(size_t(stones) + 1, 0);
    for (const auto& [stone, sign] : all)
        pictures.push_back({pictures::find(stone), sign ? pictures::find(sign) : nullptr});
    ground = pictures::find("journey/way.png");
    listen({.began = [](const Touch&) { return true; },
            .moved = [this](const Touch& finger) { setCamera(camera - (finger.at.x - finger.before.x)); }});
    return true;
}

Trail::~Trail() {
    audio::stop(slidingSound);
}

void Trail::setLook(int stone, int look) {
    looks[size_t(stone)] = look;
}

Point Trail::inCountry(float stone) const {
    const float place = std::clamp(stone * between, 0.f, float(way.size() - 1));
    const size_t before = std::min(size_t(place), way.size() - 2);
    return way[before] + (way[before + 1] - way[before]) * (place - float(before));
}

Point Trail::onScreen(Point p) const {
    return {(p.x - camera) * sizeAt(p.y), p.y};
}

Point Trail::placeOf(float stone) const {
    return onScreen(inCountry(stone));
}

// ---- what stands in it

void Trail::plant(const NodePtr& node, float stone, Point beside) {
    std::erase_if(plants, [&](const Plant& other) { return other.node.expired() || other.node.lock() == node; });
    if (!node->parent()) add(node);
    if (node->parent() != this) node->changeParent(*this, 0); // and it goes on with what it does
    const Point at = inCountry(stone);
    stand(node, at + Point{beside.x, beside.y * sizeAt(at.y)});
}

void Trail::stand(const NodePtr& node, Point foot) {
    node->setPosition(onScreen(foot));
    node->setZ(inFront - int(foot.y)); // of the stones, and of what is farther away
    node->setScale(sizeAt(foot.y));
    plants.push_back({node, foot});
}

void Trail::arrangeAll() const {
    for (const Plant& each : plants)
        if (const auto node = each.node.lock()) node->setPosition(onScreen(each.foot));
}

void Trail::grow(const std::vector<std::string>& trees, int count) {
    constexpr float beyond = 60;
    constexpr float ways = 100, woods = 55, before = 30, foreground = -330, low = 80;
    std::minstd_rand dice; // the same wood each time
    const auto any = [&](float from, float to) {
        return from + (to - from) * float(dice() - dice.min()) / float(dice.max() - dice.min());
    };
    std::vector<Point> taken;
    for (const Plant& plant : plants) taken.push_back(plant.foot);
    const int stones = int(way.size()) / between;
    for (int tree = 0; tree < count * stones / 10; tree++) {
        const auto grown = create<Sprite>(trees[dice() % trees.size()]);
        const float tall = grown->size().height, nearest = tall < low ? foreground : nearEdge + 20;
        const float stone = any(0, float(stones));
        const Point foot = inCountry(stone), to{foot.x + any(-500, 500), any(nearest, farEdge + beyond)};
        const float size = sizeAt(to.y);
        const auto covers = [&](Point other, float aside) {
            const float above = (other.y - to.y) / size;
            return std::abs(to.x - other.x) < aside && -before < above && above < tall;
        };
        // Neither on the way nor in front of it, nor where something else stands. The way never turns back.
        const auto near = std::ranges::lower_bound(way, to.x - ways, {}, &Point::x);
        const auto far = std::ranges::lower_bound(way, to.x + ways, {}, &Point::x);
        if (std::any_of(near, far, [&](Point place) { return covers(place, ways); }) ||
            std::ranges::any_of(taken, [&](Point other) { return covers(other, woods); }))
            continue;
        grown->setAnchor({0.5f, 0.06f});
        add(grown);
        stand(grown, to);
        taken.push_back(to);
    }
}

// ---- the part that is seen

void Trail::setCamera(float x) {
    camera = std::clamp(x, 0.f, way.back().x);
    arrangeAll();
}

void Trail::show(float stone, Seconds takes) {
    constexpr float ahead = 110;
    const float x = inCountry(stone).x + ahead;
    if (takes > 0)
        run(ease(Ease::sineInOut, follow(takes, camera, x, [this](float now) { setCamera(now); })));
    else
        setCamera(x);
}

void Trail::walk(Figure& token, int from, int to, std::function<void()> ends) {
    constexpr int most = 4, before = 2; // hops, and those before it slides
    constexpr Seconds hop = 0.5f, slide = 0.3f, longest = 2;
    const int lands = to - from > most ? from + before : to;
    const auto goes = [this, &token](Seconds takes, int stone, int next) {
        return follow(takes, float(stone), float(next), [this, &token](float now) {
            plant(token.shared_from_this(), now);
            show(now);
        });
    };
    Steps steps;
    for (int stone = from; stone < lands; stone++) {
        steps.push_back(call([&token] {
            playSoundHelp("quillmoor_eng_never");
            leap(token, hop);
        }));
        steps.push_back(goes(hop, stone, stone + 1));
    }
    if (lands < to) {
        steps.push_back(call([this, &token] {
            slidingSound = playSoundHelp("quillmoor_sco_room", true);
            token.setSpeed(1);
            token.play("slides", true);
        }));
        const int slides = to - lands;
        steps.push_back(ease(Ease::sineInOut, goes(slides > most ? longest : slide * float(slides), lands, to)));
    }
    steps.push_back(call([this, &token, ends = std::move(ends)] {
        audio::stop(slidingSound);
        rest(token);
        ends();
    }));
    run(sequence(std::move(steps)));
}

/// What lies in front is drawn first: signs and stones from near to far, and the way below them.
void Trail::draw(Painter& painter, const Transform& world, const Tint& tint) const {
    constexpr float margin = 80;
    constexpr Colour sand = Colour::hex(0xffe6b4), edge = Colour::hex(0xbf8c4e);
    const float half = Stage::get().size().width / 2 + margin;
    const auto seen = [&](size_t place) { return std::abs(onScreen(way[place]).x) < half; };
    std::vector<size_t> places;
    for (size_t place = 0; place < way.size(); place++)
        if (std::abs(way[place].x - camera) < 2 * half && seen(place)) places.push_back(place);
    std::ranges::sort(places, {}, [&](size_t place) { return way[place].y; });

    const auto put = [&](const Picture& picture, size_t place, Point above, const Tint& colour) {
        const float size = sizeAt(way[place].y);
        const Point at = onScreen(way[place]) + above * size;
        painter.picture(picture,
                        {-picture.size.width / 2, -picture.size.height / 2, picture.size.width, picture.size.height},
                        world * Transform{size, 0, 0, size, at.x, at.y}, colour);
    };
    for (const size_t place : places) {
        if (place % between || !place) continue;
        const Look& look = pictures[size_t(looks[place / between])];
        if (look.sign) put(*look.sign, place, {0, 24}, tint);
        put(*look.stone, place, {}, tint);
    }
    for (const size_t place : places) put(*ground, place, {}, tint.under(sand, 255));
    for (const size_t place : places) put(*ground, place, {0, -9}, tint.under(edge, 255));
}
