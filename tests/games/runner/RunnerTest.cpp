#include "games/runner/Runner.h"

#include <gtest/gtest.h>

#include "../../shell/RunningEvent.h"
#include "Young/Clock.h"
#include "Young/Settings.h"
#include "player/CoinsService.h"

namespace {

struct RunnerTest : RunningEvent<runner> {
    static int tickets() { return run::way.get(Path::tickets); }
    static void haveCoins(int count) { CoinsService::CompileCount(count - CoinsService::count()); }
};

TEST_F(RunnerTest, ARunIsPaidOnceAndWaitsForItsPlayerUntilItEnds) {
    EXPECT_TRUE(run::way.play());
    EXPECT_EQ(tickets(), 0);
    EXPECT_TRUE(run::way.play()); // the game was killed on the way
    run::end();
    EXPECT_FALSE(run::way.play());
    run::win(); // what has ended can't be won
    EXPECT_FALSE(run::way.goOn());
}

TEST_F(RunnerTest, AFallCanBeBoughtOffOnceWithEnoughOfEither) {
    run::way.play();
    haveCoins(run::tryInCoins);
    EXPECT_FALSE(run::buyTry(false)); // the panda runs
    run::end();
    EXPECT_TRUE(run::buyTry(false));
    EXPECT_FALSE(run::buyTry(false)); // a second tap
    EXPECT_EQ(CoinsService::count(), 0);
    run::end();
    EXPECT_FALSE(run::buyTry(false));

    run::addBananas(run::tryInBananas - 1);
    EXPECT_FALSE(run::buyTry(true));
    run::addBananas(1);
    EXPECT_TRUE(run::buyTry(true));
    EXPECT_EQ(run::bananas(), 0);
    run::win();
    EXPECT_EQ(run::way.goOn()->cleared, 1);
}

TEST_F(RunnerTest, TheWayBeginsALevelLaterEachTimeUpToTheLastLevel) {
    for (int time = 0; time < 8; time++) {
        for (int board = 1; board <= Path::boards; board++) {
            EXPECT_EQ(run::level(), board + std::min(time, 5));
            run::way.addTickets(100);
            ASSERT_TRUE(run::way.play());
            run::win();
            ASSERT_TRUE(run::way.goOn());
        }
        const int left = tickets();
        run::way.begin();
        EXPECT_EQ(tickets(), left); // they were collected or bought
    }
    ActivitiesManager::begin(runner.run);
    EXPECT_EQ(run::level(), 1);
    EXPECT_EQ(tickets(), 30);
}

TEST_F(RunnerTest, JumpingDroppingAndGlidingAreLearntInThisOrder) {
    run::practise(run::toGlide);
    EXPECT_EQ(run::practised(run::toGlide), 0);
    for (int i = 0; i < run::lessonTimes; i++) {
        EXPECT_EQ(run::lesson(), run::toJump);
        run::practise(run::toJump);
    }
    EXPECT_EQ(run::lesson(), run::toDrop);
    run::practise(run::toDrop);
    EXPECT_EQ(run::lesson(), run::lessons); // a moment's rest
    TombDefaultInt("swip_finish_time", DeferAllSecs() - 2);
    for (int i = 0; i < run::lessonTimes; i++) {
        EXPECT_EQ(run::lesson(), run::toGlide);
        run::practise(run::toGlide);
    }
    EXPECT_EQ(run::lesson(), run::lessons);
}

TEST_F(RunnerTest, OddStoredNumbersStillLeadToALevel) {
    for (const int odd : {-2'000'000'000, -1, 0, 99, 2'000'000'000}) {
        for (const char* key : {"monkey_level", "monkey_restart_times", "monkey_run_ticket", "banana_count"})
            TombDefaultInt(key, odd);
        EXPECT_GE(run::level(), 1);
        EXPECT_LE(run::level(), 13);
        EXPECT_GE(tickets(), 0);
        run::addBananas(1);
        EXPECT_GT(run::bananas(), 0);
    }
}

} // namespace
