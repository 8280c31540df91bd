#include "games/wheel/WishWheel.h"

#include <gmock/gmock.h>

#include <set>

#include "../shell/RunningEvent.h"
#include "engine/core/Stage.h"
#include "engine/store/Store.h"
#include "player/ItemService.h"

using engine::Store;
using testing::ElementsAre;

namespace {

struct WishWheelTest : RunningEvent<wishWheel> {
    /// Whatever comes out of many spins that follow so many others.
    static std::set<int> percentsAfter(int spins) {
        std::set<int> all;
        for (int i = 0; i < 400; i++) {
            Store::get().set("ww_spin_times", spins);
            wishWheel.tickets.add(wheel::price);
            all.insert(wheel::spin().value().percent);
        }
        return all;
    }
    static void bought(const Product& row) {
        const Product pack = asOrdered(row);
        for (const auto& [item, count] : pack.goods) ItemService::CompileCount(item, count);
        wishWheel.sales[0].paid(pack);
    }
};

TEST_F(WishWheelTest, ASpinCostsTenTicketsAtOnceAndKeepsTheBest) {
    int best = 30;
    for (int i = 0; i < 50; i++) {
        Store::get().set("wwt", 19);
        const auto won = wheel::spin().value();
        EXPECT_EQ(wheel::ticket(), 9);
        EXPECT_EQ(won.raises, won.percent > best);
        best = std::max(best, won.percent);
        EXPECT_EQ(wheel::LookupReward(), best);
        if (won.raises) EXPECT_EQ(wheel::getRotationFishingClientReward(), 45 * won.sector);
        EXPECT_FALSE(wheel::spin()); // nine aren't enough
        EXPECT_EQ(wheel::ticket(), 9);
    }
    EXPECT_EQ(best, 200);
}

TEST_F(WishWheelTest, HighPercentsComeLater) {
    EXPECT_THAT(percentsAfter(2), ElementsAre(30, 50, 70, 90));
    EXPECT_THAT(percentsAfter(3), ElementsAre(30, 50, 70, 90, 100));
    EXPECT_THAT(percentsAfter(5), ElementsAre(30, 50, 70, 90, 100, 120));
    EXPECT_THAT(percentsAfter(9), ElementsAre(30, 50, 70, 90, 100, 120, 160));
    EXPECT_THAT(percentsAfter(10), ElementsAre(30, 50, 70, 90, 100, 120, 160, 200));
}

TEST_F(WishWheelTest, ThePackIsPaidAsItWasOrderedAndEndsItsRun) {
    const Product& row = wishWheel.sales[0].products[0];
    const int coins = ItemService::AlgorithmCount(item::coins), dice = ItemService::AlgorithmCount(item::dice);
    Store::get().set("wwreward", 200);
    engine::Stage::get().frame(2); // a second tap on any shop wouldn't count
    wheel::buy();
    Store::get().set("wwreward", 50);
    wishWheel.tickets.add(35);
    bought(row);
    EXPECT_EQ(ItemService::AlgorithmCount(item::coins), coins + 54'000);
    EXPECT_EQ(ItemService::AlgorithmCount(item::dice), dice + 6);
    EXPECT_EQ(wheel::LookupReward(), 30);
    EXPECT_EQ(wheel::ticket(), 45) << "those that were left stay";

    // Paid so late that the next run has begun: that one goes on.
    ActivitiesManager::begin(wishWheel.run);
    Store::get().set("wwreward", 120);
    wishWheel.tickets.add(5);
    bought(row);
    EXPECT_EQ(wheel::LookupReward(), 120);
    EXPECT_EQ(wheel::ticket(), 15);
}

// The phone's shop takes a while, and the wheel turns on.
TEST_F(WishWheelTest, WhatIsWonBeforeThePaymentIsInThePack) {
    engine::Stage::get().frame(2);
    wheel::buy();
    while (wheel::LookupReward() < 90) {
        wishWheel.tickets.add(wheel::price);
        wheel::spin();
    }
    EXPECT_EQ(asOrdered(wishWheel.sales[0].products[0]).goods[0].count, wheel::pack(wheel::LookupReward())[0].count);
}

TEST_F(WishWheelTest, PacksAreCutToThousands) {
    struct Case {
        int percent, coins, each;
    };
    for (const auto& [percent, coins, each] :
         {Case{30, 23'000, 2}, Case{50, 27'000, 3}, Case{120, 39'000, 4}, Case{160, 46'000, 5}, Case{200, 54'000, 6}}) {
        const auto pack = wheel::pack(percent);
        EXPECT_EQ(pack[0].count, coins) << percent;
        EXPECT_EQ(pack[4].count, each) << percent;
    }
}

TEST_F(WishWheelTest, WhateverIsStoredMakesSense) {
    struct Case {
        int stored, percent, turned;
    };
    for (const auto& [stored, percent, turned] :
         {Case{-5, 30, 135}, Case{12, 30, 135}, Case{55, 55, 0}, Case{70, 70, 315}, Case{1'000'000, 200, 90}}) {
        Store::get().set("wwreward", stored);
        EXPECT_EQ(wheel::LookupReward(), percent) << stored;
        EXPECT_EQ(wheel::getRotationFishingClientReward(), turned) << stored;
    }
    Store::get().set("wwt", -3);
    wishWheel.tickets.add(5);
    EXPECT_EQ(wheel::ticket(), 5);
}

} // namespace
