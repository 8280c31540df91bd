#include "shell/VisibleSize.h"

#include "engine/core/Stage.h"

using namespace engine;

bool toTheSides(const Node& layout) {
    bool any = false;
    for (const auto& part : layout.children()) {
        const int side = part->customText.ends_with("left") ? -1 : part->customText.ends_with("right") ? 1 : 0;
        part->setPosition(part->position() + Point{float(side * layoutShift()), 0});
        any |= side != 0;
    }
    return any;
}

void VisibleSize::init() {
    sw = int(Stage::get().size().width);
    sh = int(Stage::get().size().height);
}
