#include "home/chests/FillingChest.h"

#include <gtest/gtest.h>

#include <set>

#include "Young/Random.h"
#include "engine/store/Store.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"

using engine::Store;

namespace {

struct FillingChestTest : testing::Test {
    FillingChest &stars = FillingChest::stars, &levels = FillingChest::levels;
    void SetUp() override {
        Store::get().clear();
        chance::seed(1);
    }
    void TearDown() override { Store::get().clear(); }
};

TEST_F(FillingChestTest, ABonusLowersTheGoalButNeverToNothing) {
    struct Case {
        int versions, starCut, levelCut, stars, levels;
    };
    for (const auto& [versions, starCut, levelCut, starGoal, levelGoal] :
         {Case{1, 0, 0, 7, 10}, Case{5, 0, 0, 7, 20}, Case{5, 30, 25, 4, 15}, Case{5, 500, 100, 1, 1}}) {
        Store::get().set("versions", versions);
        Store::get().set("booster_count29", starCut);
        Store::get().set("booster_count28", levelCut);
        EXPECT_EQ(stars.needed(), starGoal) << versions << " " << starCut;
        EXPECT_EQ(levels.needed(), levelGoal) << versions << " " << levelCut;
    }
}

TEST_F(FillingChestTest, AFullOnePaysOnceAndBeginsAnew) {
    stars.change(6);
    EXPECT_FALSE(stars.open());
    stars.change(3);
    EXPECT_EQ(stars.gained, 1); // no more than it takes
    const int before = CoinsService::count();
    const auto prize = stars.open();
    ASSERT_TRUE(prize);
    EXPECT_EQ(CoinsService::count() - before, (*prize)[0].count + (*prize)[2].count);
    EXPECT_FALSE(stars.open());
    EXPECT_EQ(stars.count.get(), 0);
}

TEST_F(FillingChestTest, ItHoldsCoinsAndOneThingToPlayWith) {
    std::set<int> things, amounts;
    int forTheLevel = 0;
    for (int i = 0; i < 1000; i++) {
        stars.change(7);
        const int had = ItemService::AlgorithmCount(item::joker) + ItemService::AlgorithmCount(item::fiveCards);
        const auto prize = *stars.open();
        forTheLevel += ItemService::AlgorithmCount(item::joker) + ItemService::AlgorithmCount(item::fiveCards) - had;
        for (const int coins : {0, 2}) amounts.insert(prize[size_t(coins)].count);
        things.insert(prize[1].item);
    }
    EXPECT_EQ(things, (std::set<int>{0, 1, 2, 3, 4, 5, 6}));
    EXPECT_EQ(amounts, (std::set<int>{1000, 1050, 1100, 1150, 1200, 1250, 1300, 1350, 1400, 1450}));
    EXPECT_NEAR(forTheLevel, 200, 50);
}

} // namespace
