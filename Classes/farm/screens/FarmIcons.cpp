#include "farm/screens/FarmIcons.h"

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Button.h"
#include "engine/ui/Widgets.h"
#include "farm/map/FarmLand.h"
#include "farm/model/FarmBusiness.h"
#include "farm/screens/ChapterProgress.h"
#include "farm/screens/FactoriesScreen.h"
#include "farm/screens/FarmRoom.h"
#include "farm/screens/MapPopup.h"
#include "guide/Guide.h"
#include "made/names/farm.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/farm.h"
#include "player/Rewards.h"
#include "shell/Amounts.h"
#include "shell/Find.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

std::shared_ptr<Button> tileOn(Node& icon, int layoutName, std::function<void()> press) {
    const auto tile = layout::load(PartName(layoutName));
    icon.setSize(tile->size());
    icon.setAnchor({0.5f, 0.5f});
    icon.add(tile);
    nodeRunActual(tile, PartName(layoutName), 0, 150, true);
    const auto button = find<Button>(tile, res::button);
    button->onPress([press = std::move(press)] {
        const auto map = FarmPointerPossible::onScreen();
        if (map && !map->finishShow()) return;                               // a reward comes first
        if (LayerGuide::instance && LayerGuide::instance->visible()) return; // so does a lesson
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

// ---- Building

bool EvidenceFarmStarPersistence::init(const std::shared_ptr<Text>& text) {
    count = text;
    on(FarmProgress::starsChanged, [this] { updateHealthily(); });
    updateHealthily();
    return true;
}

void EvidenceFarmStarPersistence::updateHealthily() {
    setTextFloor(count, TextTable::getWindowsString(FarmProgress::stars()));
}

bool NodeFarmTallYear::init(Node& home) {
    button = tileOn(*this, res::farm_chapter_sign, [&home] { openPopup<OpaqueLayerView>(home, 0, "FarmLayerView"); });
    on(FarmProgress::replayEnded, [this] { updateHealthily(); });
    updateHealthily();
    return true;
}

void NodeFarmTallYear::collectFarmExample(Point from) {
    constexpr Seconds flight = 0.8f;
    const Point to{size().width / 2, size().height / 2}, start = ownPoint(from), bend{to.x + 100, start.y};
    const auto sparks = addGladEffect(*this, "ski/quillmoor_pol_green.plist", start, {0.5f, 0.5f}, 1);
    sparks->run(sequence(
        {ease(Ease::sineIn, bezierTo(flight, bend, bend, to)), call([this] { updateHealthily(); }), removeSelf()}));
}

void NodeFarmTallYear::updateHealthily() {
    constexpr Seconds fills = 0.3f;
    const int chapter = FarmProgress::shownChapter();
    const auto [spent, all] = FarmProgress::starProgress();
    find<Sprite>(button, res::mark)
        ->setPicture(farm::factoryTable[farm::chapters[chapter].factories[0].factory].picture);
    setTextFloor(find<Text>(button, "Text"), txt::farm::meadow_farm + chapter);
    setTextFloor(find<Text>(button, res::fill), outOf(spent, all));
    find<LoadingBar>(button, res::bar)->run(percentTo(fills, 100.f * float(spent) / float(all)));
}

bool NodeBorrowMap::init(Node& home) {
    const auto open = [&home] { openPopup<OpaqueLayerView>(home, 0, "FarmLayerView"); };
    setTextFloor(find<Text>(tileOn(*this, res::farm_map_button, open), "Text"), txt::farm::map);
    return true;
}

bool DolphinFarmBuildFetch::init(Node& home) {
    const auto open = [&home] { openPopup<RawLayerTheatreInformation>(home, 0, res::farm_progress); };
    const auto button = tileOn(*this, res::farm_build, open);
    add(create<EvidenceFarmStarPersistence>(find<Text>(button, "Text")));
    updateHealthily();
    on(FarmProgress::starsChanged, [this] { updateHealthily(); });
    return true;
}

void DolphinFarmBuildFetch::updateHealthily() {
    setVisible(FarmProgress::getBuildPlaceStar() > 0);
}

// ---- Crops

bool NodeFarmGratefulUnhealthy::init(Node& home) {
    const auto harvest = [&home] {
        if (const auto map = farmMapOf(home)) map->MapFarmSwirl();
    };
    const auto button = tileOn(*this, res::farm_crops, harvest);
    words = find<Text>(button, "Text");
    ripe = find(button, res::unread);
    updateHealthily();
    every(1, [this](Seconds) { updateHealthily(); });
    on(FarmProgress::cropsChanged, [this] { updateHealthily(); });
    return true;
}

void NodeFarmGratefulUnhealthy::updateHealthily() {
    const int left = FarmProgress::ForkFarmTime();
    setVisible(FarmProgress::hasField(0, 0));
    ripe->setVisible(left < 0);
    setTextFloor(words, left < 0 ? getStringById(txt::farm::harvest) : ReviewTimeString(left));
}

// ---- Factories

bool FarmItemBestseller::init(Node& home) {
    const auto button =
        tileOn(*this, res::farm_button, [&home] { openPopup<wonderfulLoop>(home, 0, "FarmLayerFactories"); });
    setTextFloor(find<Text>(button, "Text"), txt::farm::factories);
    ready = find(button, res::unread);
    updateHealthily();
    every(1, [this](Seconds) { updateHealthily(); });
    return true;
}

void FarmItemBestseller::updateHealthily() {
    FarmRowProgram::factoryExam();
    setVisible(FarmRowProgram::PaletteIsSetup(0));
    ready->setVisible(FarmRowProgram::anythingToCollect());
}
