// The phone's shop takes a minute, or a player pays twice: whoever has paid for a pass gets what it holds.
#include <gtest/gtest.h>

#include <numeric>

#include "../player/Evening.h"
#include "Young/Clock.h"
#include "Young/Host.h"
#include "games/boxes/OpenBox.h"
#include "passes/VipOffer.h"
#include "passes/adventure/AdventurePass.h"
#include "passes/farm_pass/FarmPass.h"
#include "passes/month/MonthlyQuest.h"
#include "player/ItemService.h"
#include "player/Rewards.h"
#include "shop/Delivery.h"

using engine::Store;

namespace {

struct LateVipTest : Evening {
    void SetUp() override {
        Evening::SetUp();
        Store::get().set("card_level", 171);
        play(1.1f); // a second tap on any shop wouldn't count
        while (!takeWhatCame().goods.empty()) {
        } // to another test's player
    }
    /// What all kinds of things grow by when the application reports this product.
    std::vector<int> bought(int product) {
        const auto before = purse();
        reports::itemBought(product);
        play(1 / 60.f);
        SceneBase::checkEnumItem(*scene);
        auto now = purse();
        for (size_t i = 0; i < now.size(); i++) now[i] -= before[i];
        return now;
    }
    static std::vector<int> purse() {
        std::vector<int> all;
        for (int id = item::joker; id <= item::coins; id++) all.push_back(ItemService::AlgorithmCount(GameItem(id)));
        return all;
    }
    static constexpr struct {
        const Feature& event;
        int product;
        bool (*isVip)();
    } passes[] = {{adventurePass, 85, pass::isVip}, {openBox, 83, boxpass::isVip}, {openBox, 84, boxpass::isVip}};
    void nextRun(const Feature& event) {
        now += 12 * EventRun::day;
        ActivitiesManager::begin(event.run);
        pass::refresh();
    }
    static int sum(const std::vector<int>& all) { return std::accumulate(all.begin(), all.end(), 0); }
};

TEST_F(LateVipTest, WhatWasYoursNowComesThoughTheMonthHasTurned) {
    Store::get().set("monthly_index", (getHole() + 10) % 12 + 1);
    Store::get().set("monthly_finished_level", 57);
    EXPECT_EQ(monthlyQuest.left(), 0) << "the old month's name stands beside it";
    orderVip(MonthlyQuest::steps);
    const auto goods = bought(19);
    EXPECT_EQ(goods[item::coins], 20'000);
    EXPECT_EQ(goods[item::joker], 5);
    EXPECT_EQ(ItemService::AlgorithmCount(item::moreCoins), 5);
    EXPECT_TRUE(MonthlyQuest::isVip());
    EXPECT_GT(monthlyQuest.left(), 0);
}

TEST_F(LateVipTest, WhatWasYoursNowComesThoughTheSeasonIsOver) {
    orderVip(FarmPass::steps);
    Store::get().set("card_level", 230);
    FarmPass::VisitorShouldRecls_every(true);
    FarmPass::leave();
    EXPECT_EQ(sum(bought(29)), 17);
    EXPECT_TRUE(FarmPass::isVip());
    EXPECT_EQ(FarmPass::SoonCollectableItemCount(), 1 + 7 + 9) << "and those of the new one wait";
}

TEST_F(LateVipTest, APassThatIsPaidForInTheLastMomentOrTooLateIsOpenInTheNextRunToo) {
    for (const auto& [event, product, isVip] : passes)
        for (const int left : {15, 0}) {
            nextRun(event);
            ActivitiesManager::NecessaryEndTime(event.run.type, DeferAllSecs() + left);
            EXPECT_EQ(sum(bought(product)), 0);
            nextRun(event);
            EXPECT_TRUE(isVip()) << product << ", paid " << left << " s before the end";
            nextRun(event);
            EXPECT_FALSE(isVip()) << product;
            play(1.1f);
        }
}

TEST_F(LateVipTest, BothLapsArePaidForInTheNextRunToo) {
    nextRun(openBox);
    ActivitiesManager::NecessaryEndTime(openBox.run.type, DeferAllSecs() + 3600);
    for (const int product : {83, 84}) {
        bought(product);
        boxpass::changeCrowns(boxpass::length);
        boxpass::claim();
    }
    EXPECT_EQ(boxpass::checkActive(), boxpass::Bought::done);
    nextRun(openBox);
    EXPECT_EQ(boxpass::checkActive(), boxpass::Bought::once);
    boxpass::changeCrowns(boxpass::length);
    boxpass::claim();
    EXPECT_EQ(boxpass::checkActive(), boxpass::Bought::twice);
}

TEST_F(LateVipTest, WhatAPassOwesComesWithItsEnd) {
    ActivitiesManager::begin(openBox.run);
    bought(83);
    boxpass::changeCrowns(4);
    ActivitiesManager::NecessaryEndTime(openBox.run.type, DeferAllSecs());
    const auto before = purse();
    ActivitiesManager::init();
    EXPECT_EQ(purse()[item::coins] - before[item::coins], 6000);
    EXPECT_EQ(purse()[item::lightning] - before[item::lightning], 2);
    EXPECT_EQ(takeWhatCame().goods.size(), 4u);
    ActivitiesManager::init();
    EXPECT_TRUE(takeWhatCame().goods.empty());
}

TEST_F(LateVipTest, APassThatIsPaidForTwiceBringsItsGoodsOnceMore) {
    ActivitiesManager::begin(adventurePass.run);
    ActivitiesManager::begin(openBox.run);
    const struct {
        int product;
        std::vector<Item> goods;
    } cases[] = {
        {19, {{item::coins, 120'000}, {item::joker, 10}}},
        {29, {{item::fiveCards, 2}, {item::joker, 2}}},
        {85, {{item::coins, 20'000}, {item::fiveCards, 2}}},
        {83, {{item::coins, 10'000}, {item::joker, 1}}},
    };
    for (const auto& [product, goods] : cases) {
        EXPECT_EQ(sum(bought(product)), 0) << product << ": they wait in the pass";
        const auto again = bought(product);
        for (const auto& [item, count] : goods) EXPECT_EQ(again[size_t(item)], count) << product << ", item " << item;
    }
}

} // namespace
