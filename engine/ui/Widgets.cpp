#include "engine/ui/Widgets.h"

#include "engine/graphics/Painter.h"
#include "engine/ui/Touch.h"

namespace engine {

// ---- boxes

bool ColourBox::init(Size size, Colour colour, int opacity) {
    setSize(size);
    setColour(colour);
    setOpacity(opacity);
    return true;
}

void ColourBox::draw(Painter& painter, const Transform& world, const Tint& tint) const {
    painter.fill({0, 0, size().width, size().height}, world, tint);
}

bool Panel::init(Size size) {
    setSize(size);
    return true;
}

void Panel::setBlocking(bool on) {
    if (on && !listens) {
        TouchListener ear;
        ear.began = [this](const Touch& t) { return blocks && covers(t.at); };
        listen(std::move(ear));
        listens = true;
    }
    blocks = on;
}

void Panel::paint(Painter& painter, const Transform& parent, const Tint& tint) const {
    if (!clips || !visible()) return Node::paint(painter, parent, tint);
    painter.pushClip({0, 0, size().width, size().height}, parent * toParent());
    Node::paint(painter, parent, tint);
    painter.popClip();
}

void makeModal(Node& node) {
    TouchListener ear;
    ear.began = [](const Touch&) { return true; };
    node.listen(std::move(ear));
}

// ---- bars

LoadingBar::LoadingBar() {
    setAnchor({0.5f, 0.5f});
}

bool LoadingBar::init(std::string_view name) {
    setPicture(name);
    return true;
}

void LoadingBar::setPicture(std::string_view name) {
    picture = pictures::find(name);
    if (size() == Size{}) setSize(picture->size);
}

void LoadingBar::setPercent(float percent) {
    percent_ = std::clamp(percent, 0.f, 100.f);
}

void LoadingBar::draw(Painter& painter, const Transform& world, const Tint& tint) const {
    if (!picture || percent_ <= 0) return;
    const float part = percent_ / 100, length = size().width * part;
    const Rect box{fromRight ? size().width - length : 0, 0, length, size().height};
    // A picture with ends keeps them, so that a half-full bar is as round as a full one.
    if (picture->stretch.width > 0 || !picture->sheet) return painter.picture(*picture, box, world, tint);
    Rect pixels = picture->onSheet;
    if (fromRight) pixels.x += pixels.width * (1 - part);
    pixels.width *= part;
    painter.part(*picture->sheet, pixels, box, world, tint);
}

namespace {
struct Filling : Action {
    Filling(Seconds s, float percent) : Action(s), end(percent) {}
    void start(Node& node) override {
        bar = dynamic_cast<LoadingBar*>(&node);
        if (bar) from = bar->percent();
    }
    void at(Node&, Seconds time) override {
        if (bar) bar->setPercent(duration > 0 ? from + (end - from) * time / duration : end);
    }
    LoadingBar* bar = nullptr; // the node that it runs on
    float from = 0, end;
};
} // namespace

ActionPtr percentTo(Seconds seconds, float percent) {
    return std::make_shared<Filling>(seconds, percent);
}

} // namespace engine
