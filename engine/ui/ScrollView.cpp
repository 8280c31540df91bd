#include "engine/ui/ScrollView.h"

#include <ranges>

#include "engine/graphics/Painter.h"
#include "engine/ui/Touch.h"

namespace engine {

namespace {
constexpr float slack = 10;        // a finger that moves less than this presses
constexpr float friction = 3.2f;   // a second; a flick of 1,000 points a second travels some 300
constexpr float spring = 14;       // a second: how hard the ends pull back
constexpr float hardlyMoves = 8;   // points a second
constexpr int scrolling = 0x5c011; // tag of the action that scrolls by itself
constexpr const char* gliding = "glide";

/// Passes over the rows that are far outside the window.
struct Inner : Node {
    void paint(Painter& painter, const Transform& parent, const Tint& tint) const override {
        constexpr float sticksOut = 240; // a badge, a glow, a bubble
        if (!visible() || opacity() == 0) return;
        const Transform world = parent * toParent();
        const Tint own = tint.under(colour(), opacity());
        for (const auto& row : std::views::reverse(children())) {
            const Size size = row->size();
            const Rect around{-sticksOut, -sticksOut, size.width + 2 * sticksOut, size.height + 2 * sticksOut};
            if (size == Size{} || painter.sees(around, world * row->toParent())) row->paint(painter, world, own);
        }
    }
};
} // namespace

ScrollView::ScrollView() : inner_(std::make_shared<Inner>()) {
    inner_->setName("inner");
    add(inner_);

    TouchListener ear;
    ear.follows = true;
    ear.began = [this](const Touch& t) {
        if (finger != nobody || !covers(t.at)) return false;
        finger = t.finger;
        rest();
        return true;
    };
    ear.moved = [this](const Touch& t) {
        if (t.finger != finger) return;
        const auto from = [&](Point p) { return ownPoint(t.at) - ownPoint(p); };
        if (!pulled) {
            // A list that moves only one way leaves the other to whatever it stands on.
            const Point way = from(t.start);
            const float x = std::abs(way.x), y = std::abs(way.y);
            pulled = (sideways && x > slack && (upright || x >= y)) || (upright && y > slack && (sideways || y >= x));
            if (!pulled) return;
            Touches::get().claim(finger, *this);
            everyFrame([this](Seconds dt) { glide(dt); }, gliding);
        }
        pull(from(t.before));
    };
    ear.ended = ear.cancelled = [this](const Touch& t) {
        if (t.finger != finger) return;
        finger = nobody;
        pulled = false;
        everyFrame([this](Seconds dt) { glide(dt); }, gliding); // on, or back from past an end
    };
    listen(std::move(ear));
}

bool ScrollView::init(Size window) {
    setSize(window);
    return true;
}

// ---- sizes and places

void ScrollView::setSize(Size window) {
    const float top = inner_->position().y + inner_->size().height - size().height;
    Node::setSize(window);
    inner_->setSize({std::max(window.width, inner_->size().width), std::max(window.height, inner_->size().height)});
    put(within({inner_->position().x, top + window.height - inner_->size().height}));
}

void ScrollView::setInnerSize(Size wanted) {
    const float top = inner_->position().y + inner_->size().height;
    inner_->setSize({std::max(size().width, wanted.width), std::max(size().height, wanted.height)});
    put(within({inner_->position().x, top - inner_->size().height}));
}

Point ScrollView::within(Point p) const {
    return {std::clamp(p.x, size().width - inner_->size().width, 0.f),
            std::clamp(p.y, size().height - inner_->size().height, 0.f)};
}

void ScrollView::setInnerPosition(Point p) {
    rest();
    put(within(p));
}

void ScrollView::setDirections(bool x, bool y) {
    sideways = x;
    upright = y;
}

void ScrollView::put(Point p) {
    if (p == inner_->position()) return;
    inner_->setPosition(p);
    if (const auto call = moved) call();
}

// ---- moving

void ScrollView::scrollToPercent(float x, float y, Seconds t) {
    rest();
    const Point end{(size().width - inner_->size().width) * x / 100,
                    (size().height - inner_->size().height) * (1 - y / 100)};
    if (t <= 0) return put(within(end));
    const Point from = inner_->position(), way = within(end) - from;
    run(ease(Ease::cubicOut, follow(t, 0, 1, [this, from, way](float part) { put(from + way * part); })), scrolling);
}

/// Follows the finger; past its ends only half as far.
void ScrollView::pull(Point by) {
    const Point at = inner_->position(), free = within(at + by);
    const Point wanted{sideways ? at.x + by.x : at.x, upright ? at.y + by.y : at.y};
    const auto held = [](float from, float to, float end) { return to == end ? to : from + (to - from) / 2; };
    const Point next{held(at.x, wanted.x, free.x), held(at.y, wanted.y, free.y)};
    travelled += next - at;
    put(next);
}

void ScrollView::glide(Seconds dt) {
    if (dt <= 0) return;
    if (pulled) {
        speed = speed * 0.4f + travelled * (0.6f / dt);
        travelled = {};
        return;
    }
    Point at = inner_->position() + speed * dt;
    speed = speed * std::exp(-friction * dt);
    const Point end = within(at);
    if (at != end) { // the faster it left, the harder it is held
        at = end + (at - end) * std::exp(-spring * dt);
        speed = speed * std::exp(-2 * spring * dt);
    }
    if (speed.length() < hardlyMoves && (at - end).length() < 0.5f) {
        rest();
        at = end;
    }
    put(at);
}

void ScrollView::rest() {
    speed = travelled = {};
    stopTick(gliding);
    stopAction(scrolling);
}

void ScrollView::onExit() {
    finger = nobody;
    pulled = false;
}

// ---- drawing

void ScrollView::paint(Painter& painter, const Transform& parent, const Tint& tint) const {
    if (!visible() || opacity() == 0) return;
    painter.pushClip({0, 0, size().width, size().height}, parent * toParent());
    Node::paint(painter, parent, tint);
    painter.popClip();
}

} // namespace engine
