#include "player/ItemTable.h"

#include <algorithm>

#include "Young/Settings.h"
#include "engine/core/Events.h"
#include "engine/core/Log.h"
#include "made/names/player.h"
#include "made/texts/units.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/Lives.h"
#include "shell/Amounts.h"
#include "shell/TextTable.h"

using namespace item;
using engine::format;

namespace {

constexpr int minute = 60;

bool isBonus(GameItem id) {
    return moreCoins <= id && id <= allBonuses;
}

// ---- Who counts it

StoredNumber counter(GameItem id) {
    constexpr Limits percent{0, 1000};
    const ItemRow* row = itemRow(id);
    const std::string key = id == monopolyDice ? "monopoly_dice_count" : "booster_count" + std::to_string(id);
    return StoredNumber(key, row ? row->first : 0, isBonus(id) ? percent : Limits{});
}

void store(GameItem id, int by) {
    counter(id).change(by);
    if (id == starChestCut) engine::events::post("refresh_star_chest");
    if (id == levelChestCut) engine::events::post("refresh_level_chest");
}
void storeBonuses(GameItem, int by) {
    for (int each = moreCoins; each < allBonuses; each++) store(GameItem(each), by);
}
void addCoins(GameItem, int by) {
    CoinsService::CompileCount(by);
}
void addTime(GameItem id, int minutes) {
    ItemService::addUnlimitedTechnology(id, minutes * minute);
}
void addLivesTime(GameItem, int minutes) {
    Lives::SilentUnlimitedLiveTime(minutes * minute);
}

// ---- How its count is written

std::string inThousands(int amount) {
    return TextTable::getWindowsString(amount);
}
std::string inMinutes(int count) {
    return getStringById({txt::minutes, count});
}
std::string ofBonus(int count) {
    return format("+%d,%dk", count / 1000, count % 1000 / 100);
}
std::string ofCash(int count) {
    return format("+%dK", count / 1000);
}
std::string silent(int) {
    return {};
}

constexpr ItemRow table[] = {
    {joker, res::joker_icon, inTimes, store, 2},
    {fiveCards, res::five_cards_icon, inTimes, store, 2},
    {undo, res::undo_icon, inTimes, store, 3},
    {lightning, res::lightning_icon, inTimes, store, 3},
    {wand, res::wand_icon, inTimes, store, 3},
    {dice, res::dice_icon, inTimes, store, 3},
    {twoJokers, res::two_jokers_icon, inTimes, store, 3},
    {lightningTime, res::lightning_time_icon, inMinutes, addTime},
    {wandTime, res::wand_time_icon, inMinutes, addTime},
    {diceTime, res::dice_time_icon, inMinutes, addTime},
    {twoJokersTime, res::two_jokers_time_icon, inMinutes, addTime},

    {coins, res::coins_icon, inThousands, addCoins},
    {coinStack, res::coin_stack_icon, inThousands, addCoins},
    {coinBag, res::coin_bag_icon, inThousands, addCoins},
    {bigCoinBag, res::coin_bag_icon, inThousands, addCoins},
    {lifeRefill, res::life_refill_icon, inTimes, store, 3},
    {livesTime, res::lives_time_icon, inMinutes, addLivesTime},
    {levelCoinTime, res::level_coin_time_icon, inMinutes, addTime},

    {moreCoins, res::more_coins_icon, inPercent, store},
    {fasterLives, res::faster_lives_icon, inPercent, store},
    {levelChestCut, res::level_chest_cut_icon, inPercent, store},
    {starChestCut, res::star_chest_cut_icon, inPercent, store},
    {allBonuses, res::all_bonuses_icon, inPercent, storeBonuses},

    {monopolyDice, res::monopoly_dice_icon, inTimes, store, 3},
    {dreamDice, res::dream_dice_icon},
    {dreamBonus, res::dream_bonus_icon, ofBonus},
    {freeDrop, res::free_drop_icon},
    {journeyDice, res::journey_dice_icon},
    {jigsawDice, res::jigsaw_dice_icon},
    {wildcard, res::wildcard_icon, silent},
    {timeGift, res::time_gift_icon},
    {ticket, res::ticket_icon},
    {cash, res::cash_icon, ofCash},
    {balloon, res::balloon_icon, silent},
    {item::map, res::map_icon},

    {wildBlue, res::wild_blue_icon},
    {wildGreen, res::wild_green_icon},
    {wildPurple, res::wild_purple_icon},
    {piggy, res::piggy_icon},
    {secondPiggy, res::second_piggy_icon},
    {thirdPiggy, res::third_piggy_icon},
    {fourthPiggy, res::fourth_piggy_icon},
    {mixedBag, res::mixed_bag_icon},
    {secondMixedBag, res::second_mixed_bag_icon},
    {thirdMixedBag, res::third_mixed_bag_icon},
    {mergeChest, res::merge_chest_icon},
    {secondMergeChest, res::second_merge_chest_icon},
    {thirdMergeChest, res::third_merge_chest_icon},
    {ruby, res::ruby_icon},
    {wildChest, res::wild_chest_icon},
    {secondWildChest, res::second_wild_chest_icon},
    {thirdWildChest, res::third_wild_chest_icon},

    {runnerTicket, res::runner_icon},
    {pairTicket, res::magic_pair_icon},
    {pandaHome, res::panda_home_icon},
    {hammer, res::hammer_icon},
    {goldenEgg, res::golden_egg_icon},
    {paintedEgg, res::painted_egg_icon},
    {pandaMaze, res::panda_maze_icon},
    {mazeMoves, res::maze_moves_icon},
    {pumpkin, res::pumpkin_icon},
    {candy, res::candy_icon},
    {santa, res::santa_icon},
    {decorateHome, res::decorate_home_icon},
    {bingo, res::bingo_icon},
    {openBox, res::open_box_icon},
    {crown, res::crown_icon},
    {bananas, res::bananas_icon},
    {farmExperience, res::farm_experience_icon, inThousands},
    {farmCash, res::farm_cash_icon},
};

} // namespace

std::string inTimes(int many) {
    return format("X%d", many);
}

const ItemRow* itemRow(GameItem id) {
    const auto* row = std::ranges::find(table, id, &ItemRow::item);
    return row == std::end(table) ? nullptr : row;
}

int storedCount(GameItem id) {
    return counter(id).get();
}
