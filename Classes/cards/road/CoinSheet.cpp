#include "cards/road/CoinSheet.h"

#include "made/Names.h"
#include "made/Texts.h"
#include "shell/Find.h"
#include "shell/Texts.h"

using namespace engine;

CoinSheet::CoinSheet(const NodePtr& board) : group(find(board, res::group)), total(find<Text>(group, res::total)) {
    setTextFloor(find<Text>(group, res::coins_title), txt::total);
    setTextFloor(find<Text>(group, res::streak_title), txt::streak_coins);
    setTextFloor(find<Text>(group, res::level_title), txt::level_reward);
}

void CoinSheet::show(int streakCoins, int levelCoins) {
    setTextFloor(find<Text>(group, res::plate, "Text"), std::to_string(streakCoins));
    setTextFloor(find<Text>(group, res::level_plate, "Text"), std::to_string(levelCoins));
    setTextFloor(total, std::to_string(streakCoins + levelCoins));
}
