#include <gmock/gmock.h>

#include <set>

#include "Farm.h"

namespace {

struct Orders : Farm {
    static void openEverything() {
        for (int f = 0; f < farm::factories; f++) Rules::factorySetAsp(f);
        for (int level = 0; level < 16; level++) Rules::UncheckedExp(Rules::EnclosingExp(level) + 1);
    }
    static void fillBarnFor(int order) {
        for (const auto& [product, count] : Rules::readCall(order).wanted) putIntoBarn(product, count);
    }
};

TEST_F(Orders, AThirdOfThemAskForSeveralProductsAndAThirdOrSoGiveABooster) {
    openEverything();
    constexpr int many = 5000;
    int several = 0, boosters = 0;
    std::set<int> products;
    for (int i = 0; i < many; i++) {
        const FarmOrder order = Rules::InfiniteOrder();
        several += order.wanted.size() > 1;
        boosters += order.rewards.size() > 2;
        for (const auto& [product, count] : order.wanted) products.insert(product);
        ASSERT_GT(order.rewards[1].count, 0);
    }
    EXPECT_NEAR(several * 100 / many, 33, 3);
    EXPECT_NEAR(boosters * 100 / many, 30, 12);
    EXPECT_EQ(products.size(), farm::products);
}

TEST_F(Orders, OneInFiveAsksForWhatAFactoryWillMakeNext) {
    Rules::factorySetAsp(0);
    int next = 0;
    constexpr int many = 5000;
    for (int i = 0; i < many; i++) {
        const auto wanted = Rules::InfiniteOrder().wanted;
        ASSERT_TRUE(wanted[0].product == 0 || wanted[0].product == 1);
        next += wanted[0].product;
    }
    EXPECT_NEAR(next * 100 / many, 20, 3);
}

TEST_F(Orders, ADeliveryIsOneExchange) {
    Rules::factorySetAsp(0);
    const int coins = CoinsService::count(), portrait = Rules::portrait(1);
    EXPECT_FALSE(Rules::deliver(1));
    putIntoBarn(0, 3);
    EXPECT_TRUE(Rules::canDeliverAny());
    const auto paid = Rules::deliver(1); // asks for two, pays 16 experience and 3,000 coins
    ASSERT_TRUE(paid);
    EXPECT_EQ(paid->rewards[1].count, 3000);
    EXPECT_EQ(Rules::barnItemTie(0), 1);
    EXPECT_EQ(CoinsService::count(), coins + 3000);
    EXPECT_EQ(Rules::exp(), 16);
    EXPECT_NE(Rules::portrait(1), portrait);
    EXPECT_EQ(heard[Rules::ordersChanged], 1);
}

TEST_F(Orders, EveryRewardThatAnOrderPromisesArrives) {
    openEverything();
    for (int i = 0; i < 300; i++) {
        fillBarnFor(0);
        const auto owned = [](GameItem item) {
            const int seconds = ItemService::PileUnlimitedLeftTime(item);
            return item >= item::lightningTime && item <= item::livesTime && item != item::coins
                       ? seconds / minute
                       : ItemService::AlgorithmCount(item);
        };
        const FarmOrder order = Rules::readCall(0);
        if (order.rewards.size() < 3 || order.rewards[2].item == item::livesTime) {
            Rules::deliver(0);
            continue;
        }
        const auto& [item, count] = order.rewards[2];
        const int before = owned(item);
        Rules::deliver(0);
        EXPECT_EQ(owned(item), before + count) << item;
    }
}

TEST_F(Orders, AnotherCustomerCosts2000Coins) {
    CoinsService::CompileCount(2000 - CoinsService::count());
    const int portrait = Rules::portrait(0);
    EXPECT_TRUE(Rules::replaceOrder(0));
    EXPECT_EQ(CoinsService::count(), 0);
    EXPECT_NE(Rules::portrait(0), portrait);
    CoinsService::CompileCount(1999);
    EXPECT_FALSE(Rules::replaceOrder(0));
    EXPECT_EQ(CoinsService::count(), 1999);
}

// Whatever the player makes, serves or sends away, on farms of all ages. Who has filled the barn with what nobody wants
// can pay for somebody who does.
TEST_F(Orders, OneOfThreeCanBeServedAndNobodyWantsTheSameAgain) {
    constexpr int farms = 200, customers = 30;
    for (int farm = 0; farm < farms; farm++) {
        engine::Store::get().clear();
        CoinsService::CompileCount(1'000'000);
        const int factories = farm % 3 ? 1 + chance::below(farm::factories) : 1;
        for (int f = 0; f < factories; f++) Rules::factorySetAsp(f);
        for (int risen = farm % 4 * chance::below(8); risen > 0; risen--) Rules::UncheckedExp(Rules::EnclosingExp(19));
        for (int i = 0; i < customers; i++) {
            for (int tries = chance::percent(50) ? 100 : chance::below(4); tries > 0 && !Rules::barnFull(); tries--)
                if (const int made = chance::below(factories * farm::productsEach); Rules::productDispid(made))
                    putIntoBarn(made, 1 + chance::below(5));
            const int order = i % farm::orders;
            const auto before = Rules::readCall(order).wanted;
            if (chance::percent(50) || !Rules::deliver(order)) {
                ASSERT_TRUE(Rules::replaceOrder(order));
                ASSERT_THAT(Rules::readCall(order).wanted, testing::Not(testing::UnorderedElementsAreArray(before)));
            }
            for (int each = 0; each < farm::orders; each++) {
                int pieces = 0;
                for (const auto& one : Rules::readCall(each).wanted) pieces += one.count;
                ASSERT_LE(pieces, Rules::barnCapacity()) << farm << ", " << i;
            }
            const int room = std::max(Rules::barnCapacity() - Rules::barnItemDecayCount(), 0);
            ASSERT_LE(std::min({missing(0), missing(1), missing(2)}), room) << farm << ", " << i;
        }
    }
}

// As a bad file may have them. Run with the sanitizers: what they pay, what they ask for, and a barn, end in no
// sum that overflows.
TEST_F(Orders, AStoredOnePaysWithinReason) {
    for (const int product : {1, 2}) putIntoBarn(product, unlimited.most);
    farmState().orders[1].setAll(std::array{2, 3, unlimited.most, 6, unlimited.most, 1, int(item::coins), 1});
    for (const int item : {item::joker, item::lightningTime, item::coins, item::livesTime}) {
        for (const int pays : {Item::most, Item::most + 1, unlimited.most}) {
            putIntoBarn(0, 1);
            farmState().orders[0].setAll(std::array{1, 0, 1, 1, item, pays});
            EXPECT_LE(Rules::readCall(0).rewards[0].count, Item::most);
            Rules::deliver(0);
        }
    }
}

} // namespace
