#include "engine/graphics/Sprite.h"

#include "engine/core/Log.h"
#include "engine/graphics/Painter.h"

namespace engine {

Sprite::Sprite() {
    setAnchor({0.5f, 0.5f});
}

bool Sprite::init(std::string_view name) {
    setPicture(name);
    return true;
}

void Sprite::setPicture(std::string_view name) {
    setPicture(pictures::find(name));
}

void Sprite::setPicture(PicturePtr p) {
    picture_ = std::move(p);
    if (picture_ && !ownSize) Node::setSize(picture_->size);
}

void Sprite::setSize(Size s) {
    ownSize = true;
    Node::setSize(s);
}

void Sprite::draw(Painter& painter, const Transform& world, const Tint& tint) const {
    if (picture_) painter.picture(*picture_, {0, 0, size().width, size().height}, world, tint, look_);
}

namespace {

struct PictureRow : Action {
    PictureRow(std::vector<PicturePtr> p, Seconds s) : Action(s * float(p.size())), pictures(std::move(p)), each(s) {}
    void start(Node& node) override {
        if (!dynamic_cast<Sprite*>(&node)) log("pictures in a row run on a sprite, not on '%s'", node.name().c_str());
    }
    void at(Node& node, Seconds time) override {
        const auto sprite = dynamic_cast<Sprite*>(&node);
        if (!sprite || pictures.empty()) return;
        const int last = int(pictures.size()) - 1;
        const auto& now = pictures[size_t(each > 0 ? std::clamp(int(time / each), 0, last) : last)];
        if (now != sprite->picture()) sprite->setPicture(now);
    }
    std::vector<PicturePtr> pictures;
    Seconds each;
};

} // namespace

ActionPtr pictureRow(std::vector<std::string> names, Seconds each) {
    std::vector<PicturePtr> row;
    for (const auto& name : names) row.push_back(pictures::find(name));
    return std::make_shared<PictureRow>(std::move(row), each);
}

} // namespace engine
