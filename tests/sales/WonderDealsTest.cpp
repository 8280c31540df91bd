#include "sales/wonder/WonderDeals.h"

#include <gtest/gtest.h>

#include "../shell/RunningEvent.h"
#include "Young/Clock.h"
#include "engine/core/Stage.h"
#include "engine/store/Store.h"
#include "player/ItemService.h"

using engine::Store;

namespace {

struct WonderDealsTest : RunningEvent<wonderDeals> {
    static void bought() {
        const Product deal = asOrdered(wonderDeals.sales[0].products[0]);
        for (const auto& [item, count] : deal.goods) ItemService::CompileCount(item, count);
        wonderDeals.sales[0].paid(deal);
    }
};

TEST_F(WonderDealsTest, FourAreFreeAndTheFifthCosts) {
    const int coins = ItemService::AlgorithmCount(item::coins);
    for (int taken = 1; taken <= 4; taken++) {
        EXPECT_FALSE(wonder::take().empty());
        EXPECT_EQ(wonder::first(), taken);
    }
    EXPECT_EQ(ItemService::AlgorithmCount(item::coins), coins + 2000);
    EXPECT_EQ(wonder::deal(wonder::first()).product, 46);
    EXPECT_TRUE(wonder::take().empty()); // not without paying
    EXPECT_EQ(wonder::first(), 4);
    bought(); // ordered on another phone
    EXPECT_EQ(wonder::first(), 5);
}

TEST_F(WonderDealsTest, TheRoadRepeatsItsLaterPart) {
    struct Case {
        int place, like;
    };
    for (const auto& [place, like] : {Case{33, 12}, Case{54, 12}, Case{53, 32}, Case{9999, 30}}) {
        EXPECT_EQ(wonder::deal(place).product, wonder::deal(like).product) << place;
        EXPECT_EQ(wonder::deal(place).goods[0].item, wonder::deal(like).goods[0].item) << place;
    }
    Store::get().set("wonderdeals_config", std::string("-7*0*-1"));
    EXPECT_EQ(wonder::first(), 0);
    Store::get().set("wonderdeals_config", std::string("99999*0*0"));
    EXPECT_TRUE(wonder::take().empty()) << "it would be free for ever";
}

TEST_F(WonderDealsTest, APaidDealOpensTheNextOneOnce) {
    Store::get().set("wonderdeals_config", std::string("4*0*0"));
    const int coins = ItemService::AlgorithmCount(item::coins);
    engine::Stage::get().frame(2); // a second tap on any shop wouldn't count
    wonder::buy();
    bought();
    EXPECT_EQ(wonder::first(), 5);
    bought(); // reported twice: paid twice, but no deal is passed over
    EXPECT_EQ(wonder::first(), 5);
    EXPECT_EQ(ItemService::AlgorithmCount(item::coins), coins + 20'000);

    ActivitiesManager::begin(wonderDeals.run); // the next run stands at the same deal
    Store::get().set("wonderdeals_config", std::string("4*0*0"));
    bought();
    EXPECT_EQ(wonder::first(), 4);
}

TEST_F(WonderDealsTest, ItShowsItselfEveryTwentyMinutes) {
    Store::get().set("card_level", 31);
    EXPECT_FALSE(wonder::HoorayShow());
    Store::get().set("card_level", 32);
    EXPECT_TRUE(wonder::HoorayShow());
    wonder::OdrShowed();
    EXPECT_FALSE(wonder::HoorayShow());
    Store::get().set("wonderdeals_config", "0*" + std::to_string(DeferAllSecs() - 1201) + "*0");
    EXPECT_TRUE(wonder::HoorayShow());
}

} // namespace
