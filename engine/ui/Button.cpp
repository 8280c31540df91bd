#include "engine/ui/Button.h"

#include "engine/graphics/Painter.h"
#include "engine/ui/Touch.h"

namespace engine {

Button::Button() {
    setAnchor({0.5f, 0.5f});
    const auto on = [this](const Touch& t) { return area().contains(ownPoint(t.at)); };
    TouchListener ear;
    ear.began = [this, on](const Touch& t) {
        if (!enabled_ || !on(t)) return false;
        if (finger != nobody) return true; // a second finger on the button means nothing
        finger = t.finger;
        held_ = true;
        tell(Press::began);
        return true;
    };
    ear.moved = [this, on](const Touch& t) {
        if (t.finger != finger) return;
        held_ = on(t);
        tell(Press::moved);
    };
    ear.ended = [this, on](const Touch& t) {
        if (t.finger == finger) letGo(on(t) && shown() ? Press::ended : Press::cancelled);
    };
    ear.cancelled = [this](const Touch& t) {
        if (t.finger == finger) letGo(Press::cancelled);
    };
    listen(std::move(ear));
}

bool Button::init(std::string_view picture) {
    setPictures(picture);
    return true;
}

void Button::setPictures(std::string_view one, std::string_view held, std::string_view off) {
    const auto find = [](std::string_view name) { return name.empty() ? nullptr : pictures::find(name); };
    normal = find(one);
    pressed = find(held);
    disabled = find(off);
    if (normal && !ownSize) Node::setSize(normal->size);
}

void Button::setSize(Size size) {
    ownSize = true;
    Node::setSize(size);
}

void Button::onPress(std::function<void()> call) {
    press = std::move(call);
}

void Button::onTouch(std::function<void(Press)> call) {
    touch = std::move(call);
}

void Button::setEnabled(bool on) {
    enabled_ = on;
    if (!on && finger != nobody) letGo(Press::cancelled);
}

void Button::enlarge(float by) {
    if (by > 0) factor *= by;
}

Rect Button::area() const {
    const Size whole = size() * factor;
    return {(size().width - whole.width) / 2, (size().height - whole.height) / 2, whole.width, whole.height};
}

void Button::letGo(Press how) {
    finger = nobody;
    held_ = false;
    tell(how);
}

/// What is called may remove the button or give it other calls.
void Button::tell(Press how) {
    const auto alive = shared_from_this();
    if (const auto call = press; call && how == Press::ended) call();
    if (const auto call = touch; call) call(how);
}

void Button::onExit() {
    finger = nobody;
    held_ = false;
}

void Button::paint(Painter& painter, const Transform& parent, const Tint& tint) const {
    constexpr float smaller = 0.95f, darker = 180 / 255.f, off = 150 / 255.f;
    const bool down = held_ && feedback;
    const float light = (down ? darker : 1) * (lit() || normal ? 1 : off);
    Transform shrunk;
    if (down) {
        const Point middle = toParent()({size().width / 2, size().height / 2});
        shrunk = {smaller, 0, 0, smaller, middle.x * (1 - smaller), middle.y * (1 - smaller)};
    }
    Node::paint(painter, parent * shrunk, {tint.r * light, tint.g * light, tint.b * light, tint.a, tint.off || !lit()});
}

void Button::draw(Painter& painter, const Transform& world, const Tint& tint) const {
    if (!normal) return;
    const PicturePtr& now = !lit() && disabled ? disabled : held_ && pressed ? pressed : normal;
    painter.picture(*now, area(), world, tint, !lit() && !disabled ? Look::grey : Look::plain);
}

} // namespace engine
