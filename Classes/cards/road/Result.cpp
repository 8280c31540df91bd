#include "cards/road/Result.h"

#include "Young/Clock.h"
#include "Young/Random.h"
#include "cards/LevelData.h"
#include "engine/core/Log.h"
#include "made/names/road.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/ItemStarNine.h"
#include "player/Lives.h"
#include "shell/Bridge.h"
#include "shell/GameConfig.h"

using engine::format;

namespace {

constexpr int lastEasyLevel = 25; // up to here neither wins nor losses make the cards harder or kinder
int winBefore = -1;               // game clock; below 0 until a level is won in this run of the game

int levelReward(int level) {
    const int coins = level / 95 * 10 + 100, more = ItemService::AlgorithmCount(item::moreCoins);
    return more < 1 ? coins : int(float(coins) * (float(more) / 100.f + 1.f));
}

std::vector<WinRow> rowsNow() {
    constexpr WinRow all[] = {
        {FeatureId::shellClimb, res::shell_climb_win},
        {FeatureId::jackpot, res::jackpot_win},
        {FeatureId::monopoly, res::monopoly_win},
        {FeatureId::merge, res::merge_win},
        {FeatureId::magicPair, res::magic_pair_win},
        {FeatureId::runner, res::runner_win},
        {FeatureId::dreamBoard, res::dream_board_win},
        {FeatureId::wishWheel, res::wish_wheel_win},
        {FeatureId::treasureExpress, res::treasure_express_win},
        {FeatureId::jigsaw, res::jigsaw_win},
        {FeatureId::journey, res::journey_win},
        {FeatureId::roulette, res::roulette_win},
        {FeatureId::snowman, res::snowman_win},
        {FeatureId::pandaVisit, res::panda_home_win},
        {FeatureId::eggSmash, res::egg_smash_win},
        {FeatureId::pandaMaze, res::panda_maze_win},
        {FeatureId::santa, res::santa_win},
        {FeatureId::decorateHome, res::decorate_home_win},
        {FeatureId::bingo, res::bingo_win},
        {FeatureId::openBox, res::open_box_win},
    };
    std::vector<WinRow> rows;
    for (const WinRow& row : all) {
        const Feature& feature = features::get(row.feature);
        if ((feature.winRow || feature.ticketRow) && (feature.hasWinRow ? feature.hasWinRow() : feature.running()))
            rows.push_back(row);
    }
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
    for (int id = 0; id < int(FeatureId::count); id++)
        if (const auto lose = features::get(FeatureId(id)).lost) lose();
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
