#include "games/express/TreasureExpress.h"

#include <gmock/gmock.h>

#include <algorithm>

#include "../shell/RunningEvent.h"
#include "engine/core/Stage.h"
#include "engine/store/Store.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"

using engine::Store;

namespace {

struct TreasureExpressTest : RunningEvent<treasureExpress> {
    static void spins(int times) {
        for (int i = 0; i < times; i++) {
            treasureExpress.tickets.add(express::price);
            ASSERT_TRUE(express::spin());
        }
    }
    /// How many of the wagons carry coins.
    static int withCoins() {
        const auto load = express::load();
        return int(std::ranges::count(load, item::coins, &Item::item));
    }
    static int owned(GameItem item) { return ItemService::AlgorithmCount(item); }
    /// The phone's shop reports it.
    static void paidFor(int product) {
        const auto& sale = treasureExpress.sales[0];
        const Product train = asOrdered(*std::ranges::find(sale.products, product, &Product::number));
        for (const auto& [item, count] : train.goods) ItemService::CompileCount(item, count);
        sale.paid(train);
    }
};

TEST_F(TreasureExpressTest, ASpinLoadsTheNextWagonWithWhatTheLightReaches) {
    for (int wagon = 0; wagon < express::wagons; wagon++) {
        if (wagon) treasureExpress.tickets.add(express::price);
        const int before = express::litSlot();
        const auto spun = express::spin().value();
        EXPECT_GE(spun.steps, 25);
        EXPECT_EQ((before + spun.steps) % express::slots, spun.slot);
        EXPECT_EQ(express::litSlot(), spun.slot);
        EXPECT_EQ(express::load().back().item, express::prize(spun.slot).item);
        EXPECT_EQ(treasureExpress.tickets.count(), 0);
        EXPECT_FALSE(express::spin());
    }
    treasureExpress.tickets.add(express::price);
    EXPECT_FALSE(express::spin()); // the train is full
    EXPECT_EQ(treasureExpress.tickets.count(), express::price);
}

TEST_F(TreasureExpressTest, EveryTrainCarriesCoins) {
    int poor = 0, helped = 0; // trains without coins on two wagons, and those that get some with the third
    for (int train = 0; train < 2500; train++) {
        spins(2);
        const bool none = withCoins() == 0;
        spins(1);
        if (none) poor++, helped += withCoins();
        spins(1);
        ASSERT_GT(withCoins(), 0) << train;
        Store::get().set("gold_count", 10'000);
        ASSERT_TRUE(express::refresh());
    }
    EXPECT_NEAR(double(helped) / poor, 0.5 + 0.5 / 6, 0.06); // the others may be lucky
}

TEST_F(TreasureExpressTest, RunsTakeTurnsInAmountsAndPrice) {
    EXPECT_EQ(express::prize(2).count, 50'000);
    EXPECT_EQ(express::product(), 33);
    ActivitiesManager::begin(treasureExpress.run);
    EXPECT_EQ(express::prize(2).count, 20'000);
    EXPECT_EQ(express::product(), 32);
}

TEST_F(TreasureExpressTest, OnlyTheFirstRefreshIsFree) {
    EXPECT_FALSE(express::refresh()); // nothing to unload
    EXPECT_EQ(express::freeRefreshes(), 1);
    Store::get().set("gold_count", 2000);
    spins(4);
    EXPECT_TRUE(express::refresh());
    EXPECT_EQ(express::loaded(), 0);
    spins(4);
    EXPECT_FALSE(express::refresh()); // the last coins stay
    EXPECT_EQ(express::loaded(), 4);
    Store::get().set("gold_count", 2001);
    EXPECT_TRUE(express::refresh());
    EXPECT_EQ(CoinsService::count(), 1);
}

TEST_F(TreasureExpressTest, APurchasePaysWhatWasOrdered) {
    engine::Stage::get().frame(2); // a second tap on any shop wouldn't count
    Store::get().set("treasure_express_config", std::string("0*1*8*4*2*9*9*8*1"));
    const int coins = owned(item::coins), jokers = owned(item::twoJokers);
    express::buy();
    paidFor(33);
    EXPECT_EQ(owned(item::coins), coins + 80'000);
    EXPECT_EQ(owned(item::twoJokers), jokers + 8);
    EXPECT_EQ(express::loaded(), 0);

    // Reported late, when other prizes are on the wagons: those stay.
    engine::Stage::get().frame(2);
    Store::get().set("treasure_express_config", std::string("0*1*8*4*2*9*9*8*1"));
    express::buy();
    Store::get().set("treasure_express_config", std::string("0*1*8*4*2*9*9*9*1"));
    paidFor(33);
    EXPECT_EQ(owned(item::coins), coins + 160'000);
    EXPECT_EQ(express::loaded(), 4);
}

TEST_F(TreasureExpressTest, ADamagedTrainCanStillLeave) {
    for (const char* stored : {"-5*7*99*12*-1*300*12*4*-3", "x*y", "10*1*8*4*99*99*99*99*2147483647"}) {
        Store::get().set("treasure_express_config", std::string(stored));
        treasureExpress.tickets.add(100);
        while (!express::isFull()) ASSERT_TRUE(express::spin()) << stored;
        EXPECT_EQ(express::load().size(), 4u);
        Store::get().set("gold_count", 10'000);
        EXPECT_TRUE(express::refresh()) << stored;
    }
}

} // namespace
