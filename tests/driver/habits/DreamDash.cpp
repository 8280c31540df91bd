#include "games/dream/DreamDash.h"

#include "../Hands.h"
#include "../Screen.h"
#include "Dice.h"
#include "engine/core/Log.h"

namespace {

const std::string sky = "LayerDreamDash";

/// Whatever a pillow, a chest and the board may bring at once.
void hopeForAll(Evening& player) {
    const bool last = dream::opened() == dream::chests - 1;
    const int boards = last ? dream::prize() + 4500 + (dream::board() == dream::boards - 1 ? dream::grandPrize : 0) : 0;
    Books::Changes brings{{item::coins, 6500 + boards}};
    for (int id = item::joker; id <= item::twoJokers; id++) brings.push_back({id, 4});
    player.books.hope("a throw", brings);
}

void play(Evening& player) {
    if (player.sometimes(10)) return player.hammer(sky + "/close_button");
    if (player.sometimes(5)) return player.hammer(sky + "/shop_button");
    if (!screen::seen(sky + "/roll_button"))
        return player.hammer(sky + (player.sometimes(30) ? "/play_button" : "/close_button"));
    const int throws = dream::throws();
    board::roll(player, sky, item::dreamDice, hopeForAll);
    if (dream::throws() > throws + 1) throw Mistake("a hurried thumb throws twice"); // a chest may have brought dice
}

void climb(Evening& player) {
    if (player.sometimes(40)) return player.hammer("LayerDreamWay/close_button");
    if (player.sometimes(50)) return player.hammer("LayerDreamWay/play_button");
    const std::string board = engine::format("LayerDreamWay/way_board%d", 1 + player.below(dream::boards));
    screen::enabled(board) ? player.hammer(board) : player.hands.wait(player.look);
}

const Habit ring{"LayerDreamDash", play};
const Habit way{"LayerDreamWay", climb};
const Habit stall{"LayerDreamShop", [](Evening& player) { board::shop(player, dreamDash.sales[0]); }};
const EndHabit moon{
    {.event = FeatureId::dreamBoard,
     .stored = {"showDreamDashLevelGuide 1", "showDiceLevelAni 0", "bCompleteAllBoards 0", "initDeamData 0",
                "dice_index 1", "dice_level_1 4", "dice_count 1", "collect_money 4499", "show_reward_times 2"},
     .comes = {"tap LayerDreamDash/roll_button"}}};

} // namespace
