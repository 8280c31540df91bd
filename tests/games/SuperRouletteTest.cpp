#include "games/roulette/SuperRoulette.h"

#include <gmock/gmock.h>

#include <map>

#include "../shell/RunningEvent.h"
#include "engine/store/Store.h"
#include "player/ItemService.h"

using engine::Store;

namespace {

struct SuperRouletteTest : RunningEvent<superRoulette> {
    static int owned(GameItem item) { return ItemService::AlgorithmCount(item); }
    static int tickets() { return superRoulette.tickets.count(); }
};

TEST_F(SuperRouletteTest, EverySectorWinsAsOftenAndPaysAtOnce) {
    constexpr int spins = 10'000;
    std::map<int, int> won;
    for (int i = 0; i < spins; i++) {
        Store::get().set("super_roulette_config", std::string("59*0*0*0*0*0"));
        std::map<GameItem, int> before;
        for (int sector = 0; sector < roulette::sectors; sector++) {
            const GameItem item = roulette::prize(sector).item;
            before[item] = owned(item);
        }
        const int sector = roulette::spin().value();
        won[sector]++;
        const auto [item, count] = roulette::prize(sector);
        before[item] += count;
        for (const auto& [each, all] : before) ASSERT_EQ(owned(each), all) << each;
        ASSERT_EQ(tickets(), 29);
        ASSERT_FALSE(roulette::spin()); // one is missing
    }
    ASSERT_EQ(won.size(), size_t(roulette::sectors));
    for (const auto& [sector, times] : won) EXPECT_NEAR(times, spins / roulette::sectors, 150) << sector;
}

TEST_F(SuperRouletteTest, TheTenfoldWheelComesWithEverySecondSpinUntilItIsTurnedOrRefused) {
    superRoulette.tickets.add(1000);
    roulette::spin();
    EXPECT_FALSE(roulette::hasTenfold());
    roulette::spin();
    EXPECT_TRUE(roulette::hasTenfold());
    roulette::spin();
    EXPECT_TRUE(roulette::hasTenfold());
    const int left = tickets();
    roulette::refuseTenfold();
    EXPECT_FALSE(roulette::hasTenfold());
    EXPECT_EQ(tickets(), left);

    // Its prize is the player's as soon as it is paid for.
    roulette::spin();
    int coins = owned(item::coins), more = 0;
    for (int i = 0; i < 50; i++) {
        superRoulette.sales[0].paid({47});
        EXPECT_EQ(roulette::spins(), 0);
        const int now = owned(item::coins);
        if (now == coins) continue;
        more++;
        EXPECT_THAT(now - coins, testing::AnyOf(500'000, 40'000, 100'000));
        coins = now;
    }
    EXPECT_GT(more, 0);
}

TEST_F(SuperRouletteTest, TheRowCountsInTensAndTheIconInSpins) {
    for (const auto& [held, inTens, spins] : {std::array{29, 2, 0}, std::array{59, 5, 1}, std::array{60, 6, 2}}) {
        superRoulette.tickets.add(held - tickets());
        EXPECT_EQ(superRoulette.tickets.plays(), inTens);
        EXPECT_EQ(superRoulette.icons[0].badge(), spins);
    }
}

TEST_F(SuperRouletteTest, WhateverIsStoredMakesSense) {
    Store::get().set("super_roulette_config", std::string("-4*99*77*-8*1*7"));
    EXPECT_EQ(tickets(), 0);
    EXPECT_EQ(roulette::spins(), 2);
    superRoulette.tickets.add(30);
    EXPECT_TRUE(roulette::spin());
}

} // namespace
