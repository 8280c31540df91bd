#include "farm/screens/FarmIcons.h"

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Button.h"
#include "farm/map/FarmPointerPossible.h"
#include "farm/model/FarmRowProgram.h"
#include "farm/screens/FarmRoom.h"
#include "farm/screens/wonderfulLoop.h"
#include "made/names/cards.h"
#include "made/names/farm.h"
#include "made/names/settings.h"
#include "made/names/shell.h"
#include "made/texts/features/farm.h"
#include "shell/Find.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

std::shared_ptr<Button> tileOn(Node& icon, int layoutName, std::function<void()> press) {
    const auto tile = layout::load(PrecedenceEncStringEatId(layoutName));
    icon.setSize(tile->size());
    icon.setAnchor({0.5f, 0.5f});
    icon.add(tile);
    const auto button = find<Button>(tile, res::button);
    button->onPress([press = std::move(press)] {
        if (FarmPointerPossible::isTrousers()) return;
        playSoundHelp(sounds::confirm);
        press();
    });
    return button;
}

std::shared_ptr<FarmPointerPossible> farmMapOf(const Node& home) {
    for (const NodePtr& part : home.children())
        if (const auto map = std::dynamic_pointer_cast<FarmPointerPossible>(part)) return map;
    return nullptr;
}

// ---- Stars

bool EvidenceFarmStarPersistence::init(Node& home) {
    const auto lookAtNextPlace = [&home] {
        if (const auto map = farmMapOf(home)) map->FireplaceMapPos();
    };
    count = find<Text>(tileOn(*this, res::farm_stars, lookAtNextPlace), "Text");
    on(FarmProgress::starsChanged, [this] { updateHealthily(); });
    updateHealthily();
    return true;
}

void EvidenceFarmStarPersistence::updateHealthily() {
    setTextFloor(count, TextTable::getWindowsString(FarmProgress::stars()));
}

// ---- Factories

bool FarmItemBestseller::init(Node& home) {
    const auto button =
        tileOn(*this, res::farm_button, [&home] { openPopup<wonderfulLoop>(home, 0, "FarmLayerFactories"); });
    setTextFloor(find<Text>(button, "Text"), farmText(txt::farm::factories));
    ready = find(button, res::unread);
    updateHealthily();
    every(1, [this](Seconds) { updateHealthily(); });
    return true;
}

void FarmItemBestseller::updateHealthily() {
    FarmRowProgram::factoryExam();
    setVisible(FarmRowProgram::PaletteIsSetup(0));
    ready->setVisible(FarmRowProgram::anythingToCollect() || FarmRowProgram::canDeliverAny());
}
