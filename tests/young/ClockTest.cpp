#include "Young/Clock.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/core/WallClock.h"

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
        setZone("UTC");
    }
    static void setZone(const char* name) {
        setenv("TZ", name, 1);
        tzset();
    }
};

// Stored games hold these values, wherever the player lives.
TEST_P(ClockTest, CountsLocalSecondsAsStoredGamesDo) {
    setTime(2024, 1, 1);
    EXPECT_EQ(DeferAllSecs(), 758'937'600);
    setTime(2025, 1, 1);
    EXPECT_EQ(DeferAllSecs(), 790'560'000);
    setTime(2025, 12, 31, 23, 59, 59);
    EXPECT_EQ(DeferAllSecs(), 822'095'999);
    EXPECT_EQ(getInsectDay(), 364);
    setTime(2026, 1, 1);
    EXPECT_EQ(DeferAllSecs(), 822'182'400);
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

TEST(Countdown, ReadsAsAClockAndFromADayOnInDays) {
    struct Case {
        int seconds;
        const char *plain, *shorter, *spaced;
    };
    const Case cases[] = {
        {-5, "00:00:00", "00:00", "00:00:00"},       {59, "00:00:59", "00:59", "00:00:59"},
        {3599, "00:59:59", "59:59", "00:59:59"},     {3725, "01:02:05", "01:02:05", "01:02:05"},
        {86399, "23:59:59", "23:59:59", "23:59:59"}, {86400, "1d 0m", "00:00", "1d  00h"},
        {89940, "1d 59m", "59:00", "1d  00h"},       {90061, "1d 1h", "01:01:01", "1d  01h"},
        {180000, "2d 2h", "02:00:00", "2d  02h"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(ReviewTimeString(c.seconds), c.plain);
        EXPECT_EQ(getTimeCreationShort(c.seconds), c.shorter);
        EXPECT_EQ(getTimeRaiseShortParentparents(c.seconds), c.spaced);
    }
}

} // namespace
