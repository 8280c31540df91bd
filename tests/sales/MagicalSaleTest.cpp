#include "sales/magical/MagicalSale.h"

#include <gtest/gtest.h>

#include "../shell/RunningEvent.h"
#include "engine/core/Stage.h"
#include "engine/store/Store.h"

using engine::Store;

namespace {

struct MagicalSaleTest : RunningEvent<magicalSale> {
    static void win(int levels = 1) {
        for (int i = 0; i < levels; i++) magicalSale.won({});
    }
    static Product ordered() { return asOrdered(magicalSale.sales[0].products[0]); }
};

TEST_F(MagicalSaleTest, AStarLightsUpForEachVisitAfterAWin) {
    EXPECT_FALSE(magical::lightUp());
    for (int stars = 1; stars <= magical::stars; stars++) {
        win(stars); // however many levels
        EXPECT_TRUE(magical::lightUp());
        EXPECT_FALSE(magical::lightUp());
        EXPECT_EQ(magical::rewardWrite_ahead(), stars);
    }
    win();
    EXPECT_FALSE(magical::lightUp());
    EXPECT_EQ(magical::coins(magical::stars), 170'000);
}

TEST_F(MagicalSaleTest, ItShowsItselfAfterEveryThreeWinsUntilAllStarsShine) {
    std::vector<int> shows;
    for (int wins = 1; wins <= 30; wins++) {
        win();
        if (!magical::HoorayShow()) continue;
        magical::OdrShowed();
        magical::lightUp();
        shows.push_back(wins);
    }
    EXPECT_EQ(shows, (std::vector<int>{3, 6, 9, 12, 15}));
    EXPECT_EQ(magical::rewardWrite_ahead(), magical::stars);

    magical::reset();
    win();
    magical::lightUp(); // for who has looked at it on their own
    win(30);
    EXPECT_FALSE(magical::HoorayShow());
}

TEST_F(MagicalSaleTest, IsSoldUnderFourStarsAndBeginsAnew) {
    engine::Stage::get().frame(2); // a second tap on any shop wouldn't count
    magical::buy();
    EXPECT_EQ(ordered().note, 0); // nothing was asked for
    Store::get().set("magical_sale_config", std::string("9*0*0*4"));
    magical::buy();
    EXPECT_EQ(ordered().goods[0].count, 170'000);
    magicalSale.sales[0].paid(ordered());
    EXPECT_EQ(magical::rewardWrite_ahead(), 0);

    ActivitiesManager::begin(magicalSale.run); // paid so late that the next sale is there
    win();
    magical::lightUp();
    magicalSale.sales[0].paid(ordered());
    EXPECT_EQ(magical::rewardWrite_ahead(), 1);
}

} // namespace
