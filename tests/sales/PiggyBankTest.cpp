#include "sales/piggy/PiggyBank.h"

#include <gtest/gtest.h>

#include "Young/Clock.h"
#include "engine/core/Stage.h"
#include "engine/store/Store.h"

using engine::Store;

namespace {

constexpr int day = 86'400, period = 6 * day;

struct PiggyBankTest : testing::Test {
    void SetUp() override {
        Store::get().clear();
        Store::get().set("card_level", 25);
    }
    void TearDown() override { Store::get().clear(); }

    static void endsIn(int seconds) { Store::get().set("piggy_endtime", DeferAllSecs() + seconds); }
    static void win() { piggyBank.won({.level = 25}); }
    static Product paidFor() { return asOrdered(piggyBank.sales[0].products[0]); }
    static int ordered() { return paidFor().goods[0].count; }
    static void bought() { piggyBank.sales[0].paid(paidFor()); }
};

TEST_F(PiggyBankTest, ItComesForSixDaysAndRestsForSix) {
    struct Case {
        int end, left;
        bool begins;
    };
    for (const auto& [end, left, begins] :
         {Case{period, period, false}, Case{10, 10, false}, Case{-5, -1, false}, Case{-period + 5, -1, false},
          Case{-period - 5, period, true}, Case{period + day, period, true}}) {
        endsIn(end);
        Store::get().set("piggy_coins", 9000);
        Store::get().set("piggy_buy", 1);
        EXPECT_NEAR(piggy::MotionLeftTime(), left, 1) << end;
        EXPECT_EQ(piggy::count(), begins ? 0 : 9000) << end;
        EXPECT_EQ(piggy::hasWorry(), !begins) << end;
    }
    Store::get().set("card_level", 24);
    endsIn(-period - 5);
    EXPECT_EQ(piggy::MotionLeftTime(), -1);
    EXPECT_EQ(piggy::count(), 0);
}

TEST_F(PiggyBankTest, WinsFillItUntilItIsFullOrBought) {
    int wins = 0, sold = 0;
    for (int before = -1; before != piggy::count(); wins++) {
        before = piggy::count();
        win();
        const int more = piggy::count() - before;
        if (piggy::count() < piggy::fullCoinsCount) EXPECT_TRUE(more >= 3000 && more < 4000) << more;
        if (!sold && piggy::count() >= piggy::openCoinsCount) sold = wins + 1;
    }
    EXPECT_TRUE(sold >= 11 && sold <= 14) << sold;
    EXPECT_TRUE(wins - 1 >= 17 && wins - 1 <= 22) << wins;
    EXPECT_EQ(piggy::count(), 65'000);

    piggy::reset();
    Store::get().set("piggy_buy", 1);
    win();
    EXPECT_EQ(piggy::count(), 0);
}

TEST_F(PiggyBankTest, ItShowsItselfFourTimes) {
    endsIn(3 * day);
    struct Case {
        int coins, left;
        bool shows;
    };
    for (const auto& [coins, left, shows] :
         {Case{0, 3 * day, true}, Case{39'999, 3 * day, false}, Case{40'000, 3 * day, true},
          Case{64'999, 3 * day, false}, Case{65'000, 3 * day, true}, Case{65'000, day + 5, false},
          Case{65'000, day - 5, true}, Case{65'000, 100, false}}) {
        Store::get().set("piggy_coins", coins);
        endsIn(left);
        EXPECT_EQ(piggy::HoorayShow(), shows) << coins << " coins, " << left;
        if (shows) piggy::OdrShowed();
    }
}

TEST_F(PiggyBankTest, APurchaseEndsTheBankThatWasOrdered) {
    endsIn(day);
    Store::get().set("piggy_coins", 45'000);
    engine::Stage::get().frame(2); // a second tap on any shop wouldn't count
    piggy::buy();
    win();
    const int all = piggy::count();
    EXPECT_GT(all, 45'000);
    EXPECT_EQ(ordered(), all) << "what fell in before it was paid for is lost";
    bought();
    EXPECT_TRUE(piggy::hasWorry());
    EXPECT_FALSE(piggy::HoorayShow()) << "it would be sold again";

    piggy::reset(); // paid so late that the next one is there
    win();
    EXPECT_EQ(ordered(), all);
    bought();
    EXPECT_FALSE(piggy::hasWorry());
}

} // namespace
