#include "cards/road/Result.h"

#include "../../player/Evening.h"
#include "../Game.h"
#include "Young/Clock.h"
#include "cards/LevelData.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/Lives.h"
#include "shell/RecentPlay.h"

using namespace engine;

namespace {

// An event that gets what was collected and one ticket a win, and shows itself as long as it has room for it.
int crumbs = 0;
const Feature birdTable{
    .secondsLeft = [] { return 60; },
    .tickets = {.add = [](int by) { crumbs += by; }, .perWin = 1},
    .hasWinRow = [] { return crumbs < 10; },
    .winRow = [](const WonLevel&) { return create<Node>(); },
};

struct ResultTest : Evening {
    const Feature picnic{.secondsLeft = [] { return 60; }, .tickets = {.worth = Plays::each<1>}};
    const FeatureTable table{{FeatureId::snowman, &birdTable}, {FeatureId::jackpot, &picnic}};

    void SetUp() override {
        Evening::SetUp();
        features::use(&table);
        features::beginAttempt();
        crumbs = 0;
    }
    void TearDown() override {
        features::use();
        Evening::TearDown();
    }
    static Game attempt(int level, int streakCoins = 0) {
        Store::get().set("card_level", level);
        Game game("6h", "5c 9d", level);
        game.streakCoinsCount = streakCoins;
        return game;
    }
};

TEST_F(ResultTest, AWonLevelIsPaidAtOnceAndLeadsToTheNext) {
    struct Case {
        int level, moreCoins, streakCoins;
        bool twice;
        int reward, paid;
    };
    for (const Case& c : {Case{1, 0, 30, false, 100, 100},
                          {94, 0, 0, false, 100, 100},
                          {95, 0, 0, false, 110, 110},
                          {95, 50, 0, false, 165, 165},
                          {1, 0, 50, true, 100, 250}}) {
        Store::get().clear();
        ItemService::CompileCount(item::moreCoins, c.moreCoins);
        if (c.twice) ItemService::addUnlimitedTechnology(item::levelCoinTime, 60);
        const int before = CoinsService::count();
        const Win won = recordWin(attempt(c.level, c.streakCoins));
        EXPECT_EQ(won.levelCoins, c.reward) << c.level;
        EXPECT_EQ(CoinsService::count() - before, c.paid) << c.level;
        EXPECT_EQ(CoinsService::shown(), before) << "the counter waits for the win screen";
        EXPECT_EQ(won.level, c.level);
        EXPECT_EQ(LevelData::level(), c.level + 1);
    }
}

TEST_F(ResultTest, WinsAndLossesMakeTheNextLevelsHarderOrKinder) {
    struct Case {
        int level, seconds, carried;
        bool won;
        int streak, failures;
    };
    constexpr int streakBefore = 3, failuresBefore = 2;
    for (const Case& c : {Case{25, 60, 0, true, 3, 0},
                          {26, 60, 0, true, 4, 0},
                          {25, 60, -100, false, 0, 2},
                          {26, 20, -100, false, 0, 2},
                          {26, 21, -100, false, 0, 3},
                          {26, 21, 5, false, 0, 2}}) {
        Game played = attempt(c.level);
        played.startTime = DeferAllSecs() - c.seconds;
        GameConfig::set(EGameConfig::winStreak, streakBefore);
        GameConfig::set(EGameConfig::failures, failuresBefore);
        GameConfig::set(EGameConfig::carriedDifficulty, c.carried);
        if (c.won)
            recordWin(played);
        else
            recordLoss(played);
        EXPECT_EQ(WinHistory::winSequenceMark(), c.streak) << c.level << " " << c.seconds;
        EXPECT_EQ(GameConfig::get(EGameConfig::failures), c.failures) << c.level << " " << c.seconds;
    }
    EXPECT_EQ(GameConfig::get(EGameConfig::carriedDifficulty), 5);
    recordWin(attempt(30));
    EXPECT_EQ(GameConfig::get(EGameConfig::carriedDifficulty), -100);
    EXPECT_EQ(GameConfig::get(EGameConfig::tries), 0);
}

TEST_F(ResultTest, EventsGetWhatWasCollected) {
    features::collect(FeatureId::snowman, 8);
    features::countForPass(PassTask::fullStreak, 2);
    const Win won = recordWin(attempt(40));
    EXPECT_EQ(crumbs, 9);
    EXPECT_EQ(won.done[size_t(PassTask::fullStreak)], 2);
    EXPECT_EQ(won.done[size_t(PassTask::fewLevels)], 1);
    EXPECT_EQ(won.done[size_t(PassTask::coinOfLevel)], won.coins());
    const auto rows = [](const Win& of) {
        std::vector<FeatureId> ids;
        for (const WinRow& row : of.rows) ids.push_back(row.feature);
        return ids;
    };
    const std::vector both{FeatureId::jackpot, FeatureId::snowman};
    EXPECT_EQ(rows(won), both);
    EXPECT_EQ(rows(recordWin(attempt(41))), both) << "the win that fills it is shown, too";
    EXPECT_EQ(rows(recordWin(attempt(42))), std::vector{FeatureId::jackpot});
}

TEST_F(ResultTest, ALossTakesALifeUnlessTheyAreUnlimited) {
    recordLoss(attempt(5));
    EXPECT_EQ(Lives::getLivesShape(), 4);
    Lives::SilentUnlimitedLiveTime(3600);
    recordLoss(attempt(5));
    EXPECT_EQ(Lives::getLivesShape(), 5);
}

TEST_F(ResultTest, TellsHowLongAgoTheWinBeforeWas) {
    recordWin(attempt(7));
    now += 100;
    recordWin(attempt(8));
    now += 20;
    EXPECT_EQ(WinHistory::getHandlerWinTime(), 120);
}

} // namespace
