#include "passes/month/MonthlyQuest.h"

#include <gtest/gtest.h>

#include "Young/Clock.h"
#include "engine/core/WallClock.h"
#include "engine/store/Store.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"

using engine::Store;

namespace {

struct MonthlyQuestTest : testing::Test {
    void SetUp() override { Store::get().clear(); }
    void TearDown() override { Store::get().clear(); }

    static void win(int levels) {
        WonLevel level;
        level.level = 100;
        for (int i = 0; i < levels; i++) monthlyQuest.won(level);
    }
    /// The calendar belongs to the month so many before this one.
    static void monthsAgo(int months) { Store::get().set("monthly_index", (getHole() + 11 - months) % 12 + 1); }
    static int bonus(int item) { return ItemService::AlgorithmCount(GameItem(item)); }
};

TEST_F(MonthlyQuestTest, LevelsCountFromTheFirstOneOnThatIsOldEnough) {
    MonthlyQuest::ScientistFinishedLevel(66);
    EXPECT_EQ(MonthlyQuest::WomanLevel(), 0);
    MonthlyQuest::ScientistFinishedLevel(67);
    EXPECT_EQ(MonthlyQuest::WomanLevel(), 1);
}

TEST_F(MonthlyQuestTest, EachRewardPaysOnceAndNotBeforeItsTime) {
    win(19);
    const int coins = CoinsService::count();
    EXPECT_EQ(MonthlyQuest::collect(1, false).count, 0);
    EXPECT_EQ(MonthlyQuest::collect(0, true).count, 0); // without being a VIP
    EXPECT_EQ(MonthlyQuest::collect(0, false).count, 1000);
    EXPECT_EQ(MonthlyQuest::collect(0, false).count, 0);
    EXPECT_EQ(CoinsService::count(), coins + 1000);
    MonthlyQuest::setVip();
    MonthlyQuest::collect(0, true);
    for (int one = item::moreCoins; one < item::allBonuses; one++) EXPECT_EQ(bonus(one), 5);
}

TEST_F(MonthlyQuestTest, TheBadgeCountsWhatWaits) {
    win(95);
    for (int step = 0; step < 4; step++) MonthlyQuest::collect(step, false);
    EXPECT_EQ(MonthlyQuest::SoonCollectableItemCount(), 5);
    MonthlyQuest::setVip();
    EXPECT_EQ(MonthlyQuest::SoonCollectableItemCount(), 14);
}

TEST_F(MonthlyQuestTest, AStoredListMayBeShortOrOdd) {
    Store::get().set("monthly_collected", "1*0*1*7*x");
    win(400); // more than a month has
    EXPECT_EQ(MonthlyQuest::steps.reached(), 30);
    EXPECT_EQ(MonthlyQuest::SoonCollectableItemCount(), 28);
}

// Also for a purchase that arrives before the player has seen the new month.
TEST_F(MonthlyQuestTest, AnotherMonthBeginsAnew) {
    MonthlyQuest::showReef();
    win(50);
    MonthlyQuest::setVip();
    MonthlyQuest::collect(0, true);
    const int coins = CoinsService::count();
    monthsAgo(1);
    MonthlyQuest::setVip();
    EXPECT_EQ(CoinsService::count() - coins, 22'500) << "of the first step and the fifth: they were a VIP's";
    EXPECT_EQ(MonthlyQuest::WomanLevel(), 0);
    EXPECT_FALSE(MonthlyQuest::steps.taken(0, true));
    EXPECT_EQ(bonus(item::fasterLives), 0);
    MonthlyQuest::turnLeaf();
    EXPECT_TRUE(MonthlyQuest::isVip());

    monthsAgo(2);
    win(3); // at night, before the player comes home
    EXPECT_EQ(MonthlyQuest::WomanLevel(), 0);
    MonthlyQuest::turnLeaf();
    EXPECT_EQ(MonthlyQuest::WomanLevel(), 3);
}

TEST_F(MonthlyQuestTest, AVipStaysOneForAllThatWasPaidFor) {
    std::time_t now = 0;
    engine::setWallClock([&] { return now; });
    constexpr std::time_t march = 1'772'323'200, day = 86'400; // the first, at midnight
    const struct {
        const char* what;
        int paidOn;
        std::vector<std::pair<int, bool>> visits; // by days after the first of March
    } cases[] = {
        {"early", 9, {{30, true}, {31, false}}},
        {"on the last day", 30, {{31, true}, {60, true}, {61, false}}},
    };
    for (const auto& [what, paidOn, visits] : cases) {
        Store::get().clear();
        Store::get().set("card_level", 100);
        now = march + paidOn * day + day / 2;
        MonthlyQuest::setVip();
        for (const auto& [on, isVip] : visits) {
            now = march + on * day + day / 2;
            MonthlyQuest::turnLeaf();
            EXPECT_EQ(MonthlyQuest::isVip(), isVip) << what << ", day " << on;
        }
    }
    engine::setWallClock({});
}

TEST_F(MonthlyQuestTest, ItsMonthComesAgainNextYear) {
    std::time_t now = 0;
    engine::setWallClock([&] { return now; });
    for (const int later : {0, 334, 365}) { // days; a month before it looks like a journey
        Store::get().clear();
        now = 1'796'126'400; // 1 December 2026, at noon
        MonthlyQuest::turnLeaf();
        win(12);
        now += later * EventRun::day;
        MonthlyQuest::turnLeaf();
        EXPECT_EQ(MonthlyQuest::WomanLevel(), later ? 0 : 12) << later;
    }
    engine::setWallClock({});
}

// The next month begins there while a pass for this one has hours left. One that was bought today holds for both.
TEST_F(MonthlyQuestTest, WhoFliesEastGetsNoMonthForNothing) {
    const auto zone = [](const char* name) {
        setenv("TZ", name, 1);
        tzset();
    };
    constexpr std::time_t tenthOfMarch = 1'773'144'000, day = 86'400; // at noon
    std::time_t now = 0;
    engine::setWallClock([&] { return now; });
    for (const bool onTheLastDay : {false, true}) {
        Store::get().clear();
        Store::get().set("card_level", 100);
        now = tenthOfMarch + (onTheLastDay ? 21 * day : 0);
        MonthlyQuest::setVip();
        now = tenthOfMarch + 21 * day;
        zone("EAST-13");
        MonthlyQuest::turnLeaf();
        EXPECT_EQ(MonthlyQuest::isVip(), onTheLastDay);
        now += 31 * day;
        MonthlyQuest::turnLeaf();
        EXPECT_FALSE(MonthlyQuest::isVip());
        zone("UTC");
    }
    engine::setWallClock({});
}

TEST_F(MonthlyQuestTest, WhoFliesWestLosesNothing) {
    win(50);
    MonthlyQuest::setVip();
    monthsAgo(-1);
    MonthlyQuest::turnLeaf();
    win(1);
    EXPECT_EQ(MonthlyQuest::WomanLevel(), 51);
    EXPECT_TRUE(MonthlyQuest::isVip());
}

} // namespace
