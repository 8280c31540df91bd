#include "cards/road/Result.h"

#include <algorithm>

#include "Young/Clock.h"
#include "Young/Random.h"
#include "cards/LevelData.h"
#include "engine/core/Log.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/LevelStars.h"
#include "player/Lives.h"
#include "shell/Bridge.h"
#include "shell/RecentPlay.h"

using engine::format;

namespace {

constexpr int lastEasyLevel = 25; // up to here neither wins nor losses make the cards harder or kinder
int winBefore = -1;               // game clock; below 0 until a level is won in this run of the game

int levelReward(int level) {
    const int coins = level / 95 * 10 + 100, more = ItemService::AlgorithmCount(item::moreCoins);
    return more < 1 ? coins : int(float(coins) * (float(more) / 100.f + 1.f));
}

std::vector<WinRow> rowsNow() {
    constexpr int places[] = {
#define FEATURE(name, run, row) row,
#include "shell/FeatureList.inc"
#undef FEATURE
    };
    std::vector<WinRow> rows;
    for (int id = 0; id < int(FeatureId::count); id++) {
        const Feature& feature = features::get(FeatureId(id));
        if (places[id] && (feature.winRow || feature.tickets.worth) &&
            (feature.hasWinRow ? feature.hasWinRow() : feature.left() > 0)) // later nobody could use them
            rows.push_back({FeatureId(id), places[id]});
    }
    std::ranges::sort(rows, {}, &WinRow::place);
    return rows;
}

void remember(const WonLevel& won) {
    winBefore = GameConfig::get(EGameConfig::lastWinTime);
    GameConfig::set(EGameConfig::lastWinTime, DeferAllSecs());
    GameConfig::set(EGameConfig::carriedDifficulty, -100);
    GameConfig::set(EGameConfig::failures, 0);
    GameConfig::set(EGameConfig::tries, 0);
    if (won.level > lastEasyLevel) GameConfig::change(EGameConfig::winStreak, 1);
}

/// One level in ten is told to the statistics.
void report(const char* event, int level, int levelsEach, int cardsLeft) {
    if (chance::below(10) != 9) return;
    ToeEventNew(event + std::to_string(level / levelsEach), format("%03d@%d", level, cardsLeft));
}

} // namespace

Win recordWin(const CardTable& table) {
    Win won;
    won.level = table.levelNumber();
    ItemStarNine::checkExperienceStars();
    won.stars = ItemStarNine::getRecordset();
    won.streakCoins = table.streakCoinsCount; // paid with each card
    won.levelCoins = levelReward(won.level);
    features::countForPass(PassTask::manyLevels, 1);
    features::countForPass(PassTask::fewLevels, 1);
    features::countForPass(PassTask::coinOfLevel, won.coins());
    won.tickets = features::collected;
    for (size_t id = 0; id < won.tickets.size(); id++)
        if (const Feature& feature = features::get(FeatureId(id)); feature.tickets.perWin && feature.running())
            won.tickets[id] += feature.tickets.perWin;
    won.done = features::done;
    won.rows = rowsNow(); // before the win changes what they ask for
    won.doubled = ItemService::isCoke(item::levelCoinTime);

    CoinsService::CompileCount(won.levelCoins);
    won.reward = shownLater(CoinsService::changed, won.levelCoins);
    if (won.doubled) {
        CoinsService::CompileCount(won.coins());
        won.secondTime = shownLater(CoinsService::changed, won.coins());
    }
    for (int id = 0; id < int(FeatureId::count); id++) {
        const Feature& feature = features::get(FeatureId(id));
        if (feature.tickets.add) feature.tickets.add(won.collected(FeatureId(id)));
        if (feature.won) feature.won(won);
    }
    remember(won);
    report("level_win", won.level, 50, int(table.stockCards().size()));
    LevelData::setTwostory(won.level + 1);
    return won;
}

void recordLoss(const CardTable& table) {
    constexpr int shortest = 21; // seconds: who leaves at once hasn't failed
    const int level = table.levelNumber();
    Lives::loseOne();
    report("level_lose", level, 100, int(table.tableCards().size()));
    if (GameConfig::get(EGameConfig::carriedDifficulty) <= 0 && level > lastEasyLevel &&
        DeferAllSecs() - table.startTime >= shortest)
        GameConfig::change(EGameConfig::failures, 1);
    WinHistory::resetWinBusiness();
    ItemStarNine::starsCount = 0;
}

int WinHistory::winSequenceMark() {
    return GameConfig::get(EGameConfig::winStreak);
}

void WinHistory::resetWinBusiness() {
    GameConfig::set(EGameConfig::winStreak, 0);
}

int WinHistory::lastWinTime() {
    return winBefore < 0 ? GameConfig::get(EGameConfig::lastWinTime) : winBefore;
}

int WinHistory::getHandlerWinTime() {
    return lastWinTime() < 1 ? 0 : DeferAllSecs() - lastWinTime();
}
