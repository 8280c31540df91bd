#include "farm/screens/FarmRewards.h"

#include "Young/Effects.h"
#include "engine/layout/Layout.h"
#include "farm/map/ChapterLand.h"
#include "farm/model/FarmProgress.h"
#include "farm/screens/FarmRoom.h"
#include "made/names/farm.h"
#include "made/names/shell.h"
#include "made/texts/features/farm.h"
#include "made/texts/general.h"
#include "made/texts/town.h"
#include "player/Rewards.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

// ---- A box on the map

bool ElseAwesomeCapital::init(const farm::Checkpoint& reached, std::function<void()> seen) {
    std::vector<Item> rewards(reached.rewards.begin(), reached.rewards.end());
    std::erase_if(rewards, [](const Item& reward) { return !reward.count; });
    if (!RewardPopup::init(PartName(res::farm_reward), rewards, {.then = std::move(seen)}, {.dim = 220})) return false;
    FarmProgress::rewardSeen(); // from now on the popup keeps it back
    setTextFloor(text(res::title_board, "Text"), txt::rewards);
    setTextFloor(text(res::action_button, "Text"), txt::collect_presents);
    tiles = addRewards(find(panel, res::holder), goods, 6);
    return true;
}

// ---- Half a chapter

bool FarmSecretaryAreaWorkplace::init(std::function<void()> replay) {
    if (!Popup::init(res::area_completed, {.dim = 220, .sound = "quillmoor_com_ninth"})) return false;
    const int chapter = FarmProgress::shownChapter();
    setTextFloor(text(res::title_board, "Text"), txt::farm::area_completed);
    setTextFloor(text(res::message), txt::farm::meadow_farm + chapter);
    image(res::group, res::mark)->setPicture(ChapterLand::painting(chapter, FarmProgress::completed(chapter)));
    setTextFloor(text(res::action_button, "Text"), txt::farm::look_at_it);
    onPress(res::action_button, [this, replay = std::move(replay)] { close(replay); });
    return true;
}

bool manifestAreaSolveInfrastructure::init() {
    constexpr Seconds stays = 2 / 3.f, goes = 1 / 3.f;
    playSoundHelp("quillmoor_tas_interested");
    const std::string file = PartName(res::area_shown);
    const auto banner = layout::load(file);
    banner->setPosition(float(layoutShift()), 0);
    add(banner);
    setTextFloor(find<Text>(banner, res::content, res::title_board, "Text"), txt::farm::area_completed);
    const auto moves = nodeRunActual(banner, file, 0, 60, false);
    run(sequence({wait(stays), call([moves] { moves->play(80, 100); }), wait(goes), removeSelf()}));
    return true;
}
