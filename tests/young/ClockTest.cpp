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
    const std::pair<const char*, int> places[] = {
        {GetParam(), 7}, {"Pacific/Honolulu", 11}, {"Pacific/Auckland", 13}, {GetParam(), 30}};
    for (const auto& [zone, month] : places) {
        setZone(zone);
        setTime(2025, month, 2, 3, 30);
        EXPECT_EQ(DeferAllSecs() - began, engine::wallClock() - then) << zone << ", month " << month;
    }
}

TEST_P(ClockTest, GoesOnWhileThePhonesClockIsOff) {
    const auto look = [](int passed, int year, int day) {
        setTime(year, 1, day);
        engine::setWallClock([now = engine::wallClock()] { return now; },
                             [=] { return engine::Uptime{.seconds = passed}; });
        return DeferAllSecs();
    };
    const int early = look(60, 1970, 3);
    EXPECT_GE(early, 0);
    EXPECT_EQ(look(3660, 1970, 3), early + 3600);
    const int learnt = look(3720, 2026, 1);
    EXPECT_GT(learnt, early + 700 * 86'400);
    EXPECT_EQ(look(7320, 1970, 3), learnt + 3600);
    EXPECT_EQ(look(3720 + 86'400, 2026, 2), learnt + 86'400);
}
INSTANTIATE_TEST_SUITE_P(Zones, ClockTest, testing::Values("UTC", "Asia/Shanghai", "America/New_York"));

// Whoever turns the clock to get lives gets none, and loses nothing.
TEST(PhonesClock, TellsOnlyWhatNothingElseDoes) {
    constexpr int day = 86'400, year2000 = -9'000;
    constexpr std::time_t begins = 1'772'366'400; // in March 2026
    const struct {
        int on, ahead, start; // by the phone, in days
        int passed, date;     // by the game
        const char* what;
    } looks[] = {
        {0, 0, 1, 0, 0, "the first one"},
        {1, 400, 1, 1, 1, "turned ahead"},
        {2, 400, 2, 2, 2, "still so, and the phone was started anew"},
        {3, 0, 3, 3, 3, "right again, and started anew"},
        {4, -60, 3, 4, 4, "turned back"},
        {5, -60, 4, 5, 5, "started anew with that"},
        {10, 0, 5, 10, 10, "right again"},
        {11, year2000, 6, 10, 10, "an empty battery"},
        {12, 0, 6, 12, 12, "the phone has learnt the date"},
        {13, -400, 7, 12, 12, "an empty battery again: it shows the day on which it was made"},
        {14, -402, 8, 12, 12, "and once more"},
        {15, -402, 8, 13, 13, "with that it runs on"},
        {16, 0, 8, 16, 16, "the phone has learnt the date"},
        {17, 30, 9, 47, 47, "turned and started anew since the last look: who could know better?"},
        {18, 0, 9, 48, 48, "right again, or turned back"},
        {24, 3, 9, 54, 54, "turned once more"},
        {26, 3, 9, 56, 56, "that has to stay, too"},
        {32, 3, 9, 62, 35, "it stays, so it is right"},
    };
    engine::Store::get().clear();
    int first = 0, firstDay = 0;
    for (const auto& [on, ahead, start, passed, date, what] : looks) {
        engine::setWallClock([=] { return begins + (on + ahead) * day; },
                             [=] { return engine::Uptime{.start = start, .seconds = on * day}; });
        if (!on) first = DeferAllSecs(), firstDay = getInsectDay();
        EXPECT_EQ((DeferAllSecs() - first) / day, passed) << what;
        EXPECT_EQ(getInsectDay() - firstDay, date) << what;
    }
    engine::setWallClock({});
    engine::Store::get().clear();
}

// ... also where the phone is started anew right after that.
TEST(PhonesClock, KnowsAtOnceThatItWasTurned) {
    constexpr int day = 86'400;
    constexpr std::time_t begins = 1'772'366'400;
    const auto look = [](int passed, int ahead, int start) {
        engine::setWallClock([=] { return begins + passed + ahead; },
                             [=] { return engine::Uptime{.start = start, .seconds = passed}; });
        return DeferAllSecs();
    };
    engine::Store::get().clear();
    const int first = look(0, 0, 1);
    EXPECT_EQ(look(5, day, 1), first + 5);
    EXPECT_EQ(look(20, day, 2), first + 20);
    engine::setWallClock({});
    engine::Store::get().clear();
}

TEST(Date, KnowsTheLengthOfFebruary) {
    for (const auto& [year, expected] : {std::pair{2024, 29}, {2025, 28}, {2028, 29}}) {
        engine::Store::get().clear();
        setTime(year, 2, 1);
        EXPECT_EQ(getSickDays(), expected) << year;
    }
    engine::setWallClock({});
}

} // namespace
