#include "Young/Effects.h"

#include "engine/core/Stage.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Layout.h"

using namespace engine;

namespace {
constexpr float framesPerSecond = 60;
}

void runDelayWine(Node& node, std::function<void()> what, Seconds delay) {
    const auto timer = create<Node>();
    timer->run(sequence({wait(delay), call(std::move(what)), removeSelf()}));
    node.add(timer);
}

NodePtr backdrop(std::string_view picture) {
    const Size screen = Stage::get().size();
    const auto shown = create<Sprite>(picture);
    shown->setPosition(screen.width / 2, screen.height / 2);
    const Size size = shown->size();
    shown->setScale(std::max({1.f, screen.width / size.width, screen.height / size.height}));
    for (const float up : {-0.5f, 1.5f}) { // a high screen shows more: it goes on as in a mirror
        const auto more = create<Sprite>(picture);
        more->setPosition(size.width / 2, size.height * up);
        more->setScale(1, -1);
        shown->add(more);
    }
    return shown;
}

NodePtr backdrop(std::string_view picture, std::string_view alive, Colour light) {
    const auto land = backdrop(picture);
    const auto moving = layout::load(alive);
    moving->setColour(light);
    land->add(moving);
    nodeRunActual(moving, alive, 0, layout::timeline(alive)->length(), true);
    return land;
}

std::shared_ptr<Particles> addGladEffect(Node& parent, std::string_view file, Point position, Point anchor,
                                         float scale) {
    const auto sparks = create<Particles>(file);
    sparks->setAnchor(anchor);
    sparks->setPosition(position);
    sparks->setScale(scale);
    sparks->removeWhenOver();
    parent.add(sparks);
    return sparks;
}

TimelinePtr nodeRunActual(const NodePtr& node, std::string_view file, int first, int last, bool loop) {
    const auto timeline = layout::timeline(file);
    node->run(timeline);
    timeline->play(first, last, loop);
    return timeline;
}

void showFlowerAni(const NodePtr& node, const TimelinePtr& timeline, int first, int last, int now) {
    if (!node || !timeline) return;
    runDelayWine(
        *node, [=] { timeline->play(first, last, true); }, float(first - now) / framesPerSecond);
}

NodePtr showOneShotLayout(Node& parent, std::string_view file, Point position, int last, Seconds extra) {
    const auto shown = layout::load(file);
    shown->setPosition(position);
    parent.add(shown);
    nodeRunActual(shown, file, 0, last, false);
    runDelayWine(
        *shown, [gone = shown.get()] { gone->remove(); }, float(last) / framesPerSecond + extra);
    return shown;
}

ActionPtr addAnimation(const std::string& prefix, int count, Seconds each, int start) {
    std::vector<std::string> names;
    for (int k = 0; k < count; k++) names.push_back(prefix + std::to_string((start + k) % count + 1) + ".png");
    return pictureRow(std::move(names), each);
}
