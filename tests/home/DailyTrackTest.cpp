#include "home/daily/DailyTrack.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/core/WallClock.h"
#include "engine/store/Store.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"

namespace {

constexpr std::time_t day = 86'400;

struct DailyTrackTest : testing::Test {
    std::time_t now = 1'767'787'200; // a noon in the first week of January
    void SetUp() override {
        engine::Store::get().clear();
        engine::setWallClock([this] { return now; });
    }
    void TearDown() override {
        engine::setWallClock({});
        engine::Store::get().clear();
    }
    /// The coins of today's reward.
    static int take() {
        DailyTrack::Today today;
        const int before = CoinsService::count();
        DailyTrack::claim(today);
        DailyTrack::claim(today);
        return CoinsService::count() - before;
    }
};

TEST_F(DailyTrackTest, EachDayPaysMoreAndAGapBeginsAnew) {
    struct Case {
        int later, pays; // days
    };
    const auto boosters = [] {
        return ItemService::AlgorithmCount(item::lightning) + ItemService::AlgorithmCount(item::wand);
    };
    const int before = boosters();
    for (const auto& [later, pays] :
         {Case{0, 2000}, Case{0, 0}, Case{1, 2500}, Case{1, 3000}, Case{1, 3500}, Case{1, 4000}, Case{1, 4500},
          Case{1, 5000}, Case{1, 2000}, Case{1, 2500}, Case{2, 2000}, Case{1, 2500}}) {
        now += later * day;
        EXPECT_EQ(take(), pays) << "after " << later << " days";
    }
    EXPECT_EQ(boosters(), before + 1 + 1 + 1 + 2) << "of the fourth to the seventh day";
}

TEST_F(DailyTrackTest, NewYearAndAFlightWestBreakNoRow) {
    constexpr std::time_t newYear = 1'767'225'600; // at its first second
    now = newYear - 600;
    take();
    now += 900;
    EXPECT_EQ(take(), 2500);
    setenv("TZ", "WEST+1", 1); // the old year again
    tzset();
    EXPECT_TRUE(DailyTrack::OverrideDailyRewardClaimed());
    now += day;
    EXPECT_TRUE(DailyTrack::OverrideDailyRewardClaimed());
    now += day;
    EXPECT_EQ(take(), 3000);
    setenv("TZ", "UTC", 1);
    tzset();
}

TEST_F(DailyTrackTest, MidnightChangesNothingForWhoeverIsLooking) {
    take();
    now += day;
    take();
    now += day;
    DailyTrack::Today seen;
    now += day / 2 + 60; // past midnight
    const int before = CoinsService::count();
    DailyTrack::claim(seen);
    EXPECT_EQ(CoinsService::count() - before, 3000);
    EXPECT_FALSE(DailyTrack::OverrideDailyRewardClaimed()); // the new day has a reward of its own
    EXPECT_EQ(take(), 3500);
}

} // namespace
