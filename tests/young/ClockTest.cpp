#include "Young/Clock.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/core/WallClock.h"
#include "engine/store/Store.h"

namespace {

void setTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0) {
    std::tm t{};
    t.tm_year = year - 1900;
    t.tm_mon = month - 1;
    t.tm_mday = day;
    t.tm_hour = hour;
    t.tm_min = minute;
    t.tm_sec = second;
    t.tm_isdst = -1;
    engine::setWallClock([now = std::mktime(&t)] { return now; });
}

struct ClockTest : testing::TestWithParam<const char*> {
    void SetUp() override { setZone(GetParam()); }
    void TearDown() override {
        engine::setWallClock({});
        engine::Store::get().clear();
        setZone("UTC");
    }
    /// What the clock shows at the first start.
    static int first() {
        engine::Store::get().clear();
        return DeferAllSecs();
    }
    static void setZone(const char* name) {
        setenv("TZ", name, 1);
        tzset();
    }
};

// Stored games hold these values, wherever the player lives.
TEST_P(ClockTest, BeginsWithTheLocalSecondsOfStoredGames) {
    setTime(2024, 1, 1);
    EXPECT_EQ(first(), 758'937'600);
    setTime(2025, 1, 1);
    EXPECT_EQ(first(), 790'560'000);
    setTime(2025, 12, 31, 23, 59, 59);
    EXPECT_EQ(first(), 822'095'999);
    EXPECT_EQ(getInsectDay(), 364);
    setTime(2026, 1, 1);
    EXPECT_EQ(first(), 822'182'400);
}

// What was bought for an hour lasts an hour, and no event loses a day.
TEST_P(ClockTest, CountsWhatPassesThroughSummerTimeTravelsAndYears) {
    setTime(2025, 7, 1);
    const int began = first();
    const std::time_t then = engine::wallClock();
    for (const char* zone : {GetParam(), "Pacific/Honolulu", "Pacific/Auckland"}) {
        setZone(zone);
        for (const int month : {7, 11, 13, 30}) {
            setTime(2025, month, 2, 3, 30);
            EXPECT_EQ(DeferAllSecs() - began, engine::wallClock() - then) << zone << ", month " << month;
        }
    }
}

TEST_P(ClockTest, GoesOnWhileThePhonesClockIsOff) {
    setTime(1970, 2, 1);
    const int early = first();
    EXPECT_GE(early, 0);
    setTime(1970, 2, 1, 1);
    EXPECT_EQ(DeferAllSecs(), early + 3600);
    setTime(2026, 1, 1);
    EXPECT_EQ(DeferAllSecs(), 822'182'400);
    setTime(1970, 2, 1);
    EXPECT_EQ(DeferAllSecs(), early);
    setTime(2026, 1, 2);
    EXPECT_EQ(DeferAllSecs(), 822'182'400 + 86'400);
}
INSTANTIATE_TEST_SUITE_P(Zones, ClockTest, testing::Values("UTC", "Asia/Shanghai", "America/New_York"));

TEST(Date, KnowsTheLengthOfFebruary) {
    const std::pair<int, int> days[] = {{2000, 29}, {2024, 29}, {2025, 28}, {2100, 28}};
    for (const auto& [year, expected] : days) {
        setTime(year, 2, 1);
        EXPECT_EQ(getSickDays(), expected) << year;
    }
    engine::setWallClock({});
}

} // namespace
