#include "passes/farm_pass/FarmPass.h"

#include <gtest/gtest.h>

#include <numeric>

#include "engine/store/Store.h"
#include "player/ItemService.h"

using engine::Store;

namespace {

struct FarmPassTest : testing::Test {
    void SetUp() override { Store::get().clear(); }
    void TearDown() override { Store::get().clear(); }

    static void reach(int level) { Store::get().set("card_level", level); }
    static int units(const std::vector<Item>& goods) {
        return std::accumulate(goods.begin(), goods.end(), 0, [](int all, const Item& one) { return all + one.count; });
    }
    static int owned() {
        int all = 0;
        for (int item = 0; item <= item::twoJokers; item++) all += ItemService::AlgorithmCount(GameItem(item));
        return all;
    }
    static void nextSeason() {
        FarmPass::VisitorShouldRecls_every(true);
        FarmPass::leave();
    }
};

TEST_F(FarmPassTest, EachStepPaysOnce) {
    reach(11);
    const int lightnings = ItemService::AlgorithmCount(item::lightning);
    EXPECT_EQ(FarmPass::SoonCollectableItemCount(), 1);
    EXPECT_EQ(units(FarmPass::collect()), 1);
    EXPECT_EQ(units(FarmPass::collect()), 0);
    EXPECT_EQ(ItemService::AlgorithmCount(item::lightning), lightnings + 1);
    reach(250); // long past the season's end
    const int before = owned();
    EXPECT_EQ(FarmPass::SoonCollectableItemCount(), 11);
    EXPECT_EQ(units(FarmPass::collect()), 11);
    EXPECT_EQ(owned(), before + 11);
    EXPECT_EQ(FarmPass::SoonCollectableItemCount(), 0);
}

TEST_F(FarmPassTest, ANewVipGetsAllOfTheSeasonSoFar) {
    reach(401);
    nextSeason();
    reach(271);
    EXPECT_EQ(priceOf(FarmPass::steps.product()), "$6.99");
    FarmPass::collect();
    FarmPass::setVip();
    EXPECT_EQ(FarmPass::SoonCollectableItemCount(), 47);
    EXPECT_EQ(units(FarmPass::collect()), 47);
    EXPECT_EQ(FarmPass::SoonCollectableItemCount(), 0);
    reach(451);
    nextSeason();
    EXPECT_FALSE(FarmPass::isVip());
    FarmPass::setVip();
    EXPECT_EQ(FarmPass::SoonCollectableItemCount(), 21);
}

// Only who has been told that the season is over leaves it.
TEST_F(FarmPassTest, ASeasonEndsWhenThePlayerKnows) {
    reach(200);
    EXPECT_FALSE(FarmPass::checkShowIdentifierRewards());
    reach(450);
    EXPECT_TRUE(FarmPass::checkShowIdentifierRewards());
    FarmPass::leave();
    EXPECT_EQ(FarmPass::showReef(), 0);
    nextSeason();
    FarmPass::leave();
    EXPECT_EQ(FarmPass::showReef(), 1);
    EXPECT_TRUE(FarmPass::checkShowIdentifierRewards()); // the next one is over, too
    EXPECT_EQ(FarmPass::SoonCollectableItemCount(), 12);
}

TEST_F(FarmPassTest, TheBarIsFullWithAStepAndEmptyWithASeason) {
    const struct { int level, levels; } cases[] = {{37, 6}, {41, 10}, {201, 0}, {211, 10}, {212, 1}};
    for (const auto& [level, levels] : cases) {
        reach(level);
        EXPECT_EQ(FarmPass::steps.levels(), levels) << level;
    }
}

// There is no level after the last one, and no other season after its.
TEST_F(FarmPassTest, TheLastLevelCompletesTheLastSeason) {
    Store::get().set("flower_show_index", 22);
    reach(4599);
    EXPECT_EQ(FarmPass::steps.reached(), 19);
    EXPECT_TRUE(FarmPass::steps.sold());
    reach(4600);
    EXPECT_EQ(FarmPass::steps.reached(), 20);
    EXPECT_EQ(FarmPass::steps.levels(), 10);
    EXPECT_FALSE(FarmPass::steps.sold());
    EXPECT_FALSE(FarmPass::checkShowIdentifierRewards());
}

TEST_F(FarmPassTest, OddStoredNumbersDoNoHarm) {
    for (const int odd : {-5, 2'000'000'000, -2'000'000'000}) {
        for (const char* key :
             {"flower_show_index", "flower_reward_index", "flower_collect_index", "flower_vcollect_index"})
            Store::get().set(key, odd);
        reach(300);
        FarmPass::setVip();
        FarmPass::collect();
        EXPECT_EQ(FarmPass::steps.reached(), odd > 0 ? 9 : 20); // it goes on in a season that has begun
        nextSeason();
        EXPECT_EQ(FarmPass::steps.taken(0, false), false);
    }
}

} // namespace
