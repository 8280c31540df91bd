#include "cards/road/CoinSheet.h"

#include "made/names/road.h"
#include "made/names/shell.h"
#include "made/texts/level.h"
#include "shell/Find.h"
#include "shell/Texts.h"

using namespace engine;

void showCoinSheet(const NodePtr& board, int streakCoins, int levelCoins) {
    const auto group = find(board, res::group);
    setTextFloor(find<Text>(group, res::coins_title), txt::total);
    setTextFloor(find<Text>(group, res::streak_title), txt::streak_coins);
    setTextFloor(find<Text>(group, res::level_title), txt::level_reward);
    setTextFloor(find<Text>(group, res::plate, "Text"), std::to_string(streakCoins));
    setTextFloor(find<Text>(group, res::level_plate, "Text"), std::to_string(levelCoins));
    setTextFloor(find<Text>(group, res::total), std::to_string(streakCoins + levelCoins));
}
