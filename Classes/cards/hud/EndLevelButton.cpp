#include "cards/hud/EndLevelButton.h"

#include "cards/road/QuitPopups.h"
#include "made/names/hud.h"
#include "made/texts/level.h"
#include "shell/Find.h"
#include "shell/Texts.h"

using namespace engine;

ItemEndChess::ItemEndChess() : LevelButton(res::end_layout, res::end_button, 30) {}

void ItemEndChess::setRootWell(const NodePtr& itsRoot, Node& parent) {
    LevelButton::setRootWell(itsRoot, parent);
    root->setScale(1.2f);
}

void ItemEndChess::updateHealthily() {
    constexpr int lines = 2;
    setTextFloor(find<Text>(button, "Text"), txt::end_level, lines);
}

void ItemEndChess::press() {
    endLevel(*parent());
}
