#include "cards/hud/LevelButton.h"

#include "Young/Effects.h"
#include "made/names/shell.h"
#include "shell/Find.h"

using namespace engine;

void LevelButton::setRootWell(const NodePtr& itsRoot, Node& parent) {
    root = itsRoot;
    content = find(root, res::content);
    button = find<Button>(content, buttonName);
    button->onPress([this] { press(); });
    timeline = nodeRunActual(root, PartName(layout), 0, 0, false);
    parent.add(shared_from_this());
    updateHealthily();
}

void LevelButton::show() {
    if (isOut) return;
    isOut = true;
    updateHealthily();
    timeline->play(0, arrives);
}

void LevelButton::hide() {
    if (!isOut) return;
    isOut = false;
    timeline->play(50, 65);
}
