#include "games/treasure_wheel/TreasureWheel.h"

#include <gmock/gmock.h>

#include "../shell/RunningEvent.h"
#include "engine/store/Store.h"
#include "player/ItemService.h"

using engine::Store;

namespace {

struct TreasureWheelTest : RunningEvent<treasureWheel> {
    static void buy() { treasureWheel.sales[0].paid({12}); }
};

TEST_F(TreasureWheelTest, ThreeSpinsWinOnNewFieldsAndTheFourthAHundred) {
    constexpr int runs = 340, spins = 30;
    int stops[treasure::fields] = {}; // of the left wheel
    for (int run = 0; run < runs; run++) {
        ActivitiesManager::begin(treasureWheel.run);
        const int atOnce = run % 2 ? 5 : 1; // are bought, and wait
        for (int spin = 1; spin <= spins; spin++) {
            if (spin % atOnce == 1 % atOnce) {
                ASSERT_FALSE(treasure::spin());
                for (int i = 0; i < atOnce; i++) buy();
            }
            const int coins = ItemService::AlgorithmCount(item::coins),
                      cards = ItemService::AlgorithmCount(item::fiveCards);
            const int hundreds = treasure::getSessionCount();
            EXPECT_EQ(treasure::isLocked(), spin <= 3); // as the screen says
            const auto won = treasure::spin().value();
            stops[won.left]++;
            const int got = ItemService::AlgorithmCount(item::fiveCards) - cards;
            EXPECT_EQ(ItemService::AlgorithmCount(item::coins) - coins, treasure::leftPrize(won.left).count);
            EXPECT_EQ(got, won.goods[1].count);
            EXPECT_EQ(got == 100, !won.claims);
            EXPECT_EQ(treasure::getSessionCount(), hundreds + won.claims);
            EXPECT_EQ(treasure::rightPrize(won.right).count, 100);
            if (spin <= 4) EXPECT_EQ(won.claims, spin <= 3);
        }
    }
    for (const int times : stops) EXPECT_NEAR(times, runs * spins / treasure::fields, 150);
}

TEST_F(TreasureWheelTest, ItTurnsWhenNoFieldIsNewAnyMore) {
    Store::get().set("treasure_wheel_elite", "1*1*1*1*1*1*1*1");
    buy();
    EXPECT_EQ(treasure::spin()->goods[1].count, 100);
}

TEST_F(TreasureWheelTest, EachSpinThatIsPaidForWaitsForTheNextRun) {
    buy();
    buy();
    ActivitiesManager::begin(treasureWheel.run);
    EXPECT_TRUE(treasure::spin()->claims);
    EXPECT_TRUE(treasure::spin());
    EXPECT_FALSE(treasure::spin());
}

} // namespace
