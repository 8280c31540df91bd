#include "shell/Leaves.h"

#include "engine/core/Stage.h"
#include "engine/layout/Layout.h"

using namespace engine;

namespace {
constexpr Seconds closes = 0.25f;
}

void Leaves::hang() {
    Stage::get().setCurtain(create<Leaves>(), closes);
}

bool Leaves::init() {
    add(layout::load("shared/leaves.csb"));
    return true;
}

void Leaves::paint(Painter& painter, const Transform& parent, const Tint& tint) const {
    constexpr float half = 1070; // of the wave, to its last loose leaf
    const Size screen = Stage::get().size();
    const Seconds now = Stage::get().changingFor();
    const float away = (now - closes) / (now < closes ? closes : Stage::fade - closes); // -1 to 1
    const float side = Stage::get().scene()->name() == "home" ? -1 : 1;
    const Point at{screen.width / 2 + side * away * (half + screen.width / 2), screen.height / 2};
    Node::paint(painter, parent * Transform{side, 0, 0, 1, at.x, at.y}, tint);
}
