// What the screens of sales have in common; their layouts are made of resources/layouts/shared/sales.layout.
#pragma once

#include "made/names/shell.h"
#include "shell/Find.h"
#include "shell/Popup.h"
#include "shell/VisibleSize.h"

/// Where the screen is short, the panda steps inwards; beside several packs there's no room for it, and they take the
/// middle.
inline void fitToTablet(const engine::NodePtr& panel) {
    if (!isNarrow()) return;
    const float lacking = -float(layoutShift());
    const auto panda = find(panel, res::art);
    panda->setPosition(panda->position() + engine::Point{lacking / 2, 0});
    if (const auto packs = panel->child(PartName(res::group))) {
        packs->setPosition(panel->size().width / 2, packs->position().y);
        panda->setVisible(false);
    }
}
