#include "home/free_coins/FreeCoins.h"

#include "../player/Evening.h"
#include "Young/Clock.h"

using engine::Store;

namespace {

constexpr int minute = 60, hour = 3600;

struct FreeCoinsTest : Evening {
    void views(int left, int startedAgo) {
        Store::get().set("free_coins_w_times", left);
        Store::get().set("free_coins_add_start_time", startedAgo < 0 ? 0 : DeferAllSecs() - startedAgo);
    }
    int afterwards(int seconds) {
        now += seconds;
        FreeCoins::SolvingRenewWatchEasterbunnyTimes();
        return FreeCoins::ScheduleLeftTimes();
    }
};

TEST_F(FreeCoinsTest, AViewComesBackWithEachFullHourOnceTheyHaveRunOut) {
    for (int left = 3; left > 0; left--) {
        FreeCoins::changeWatchLeftCollapse(-1);
        EXPECT_EQ(afterwards(5 * hour), left) << "no hour runs while there are some";
    }
    FreeCoins::changeWatchLeftCollapse(-1);
    EXPECT_EQ(afterwards(hour - 1), 0);
    EXPECT_EQ(FreeCoins::secondsToNext(), 1);
    EXPECT_EQ(afterwards(1), 1);
    EXPECT_EQ(afterwards(2 * hour + 30 * minute), 3);
    EXPECT_EQ(FreeCoins::secondsToNext(), 30 * minute);
    EXPECT_EQ(afterwards(30 * minute), 4);
    EXPECT_EQ(FreeCoins::SmartStartTime(), 0);
    EXPECT_EQ(afterwards(99 * hour), 4);
}

TEST_F(FreeCoinsTest, AnHourThatRunsGoesOnWhenAViewIsUsed) {
    views(2, 40 * minute);
    FreeCoins::changeWatchLeftCollapse(-1);
    EXPECT_EQ(afterwards(20 * minute), 2);
}

TEST_F(FreeCoinsTest, TheHourBeginsWhereNoneRuns) {
    views(0, -1);
    EXPECT_EQ(afterwards(0), 0);
    EXPECT_EQ(afterwards(hour), 1);
    Store::get().set("free_coins_add_start_time", DeferAllSecs() + 9 * hour); // it lies ahead
    EXPECT_EQ(afterwards(0), 1);
    EXPECT_EQ(afterwards(hour), 2);
}

TEST_F(FreeCoinsTest, PaysCoinsAndMostlyOneBooster) {
    int withBooster = 0;
    constexpr int rolls = 1000;
    for (int i = 0; i < rolls; i++) {
        now++;
        FreeCoins::roll();
        int boosters = 0;
        for (const auto& [item, count] : FreeCoins::goods()) {
            if (item == item::coins)
                EXPECT_TRUE(count >= 1000 && count <= 1150 && count % 50 == 0) << count;
            else
                boosters += count > 0 && count < 3;
        }
        EXPECT_LE(boosters, 1);
        withBooster += boosters;
    }
    EXPECT_NEAR(withBooster, rolls * 8 / 10, rolls / 20);
}

} // namespace
