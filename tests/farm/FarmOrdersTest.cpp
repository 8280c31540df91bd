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

TEST_F(Orders, NobodyWaitsTwice) {
    openEverything();
    for (int i = 0; i < 200; i++) {
        const int order = i % farm::orders, before = Rules::portrait(order);
        fillBarnFor(order);
        ASSERT_TRUE(Rules::deliver(order));
        ASSERT_NE(Rules::portrait(order), before);
        for (int other = 0; other < farm::orders; other++)
            if (other != order) ASSERT_NE(Rules::portrait(order), Rules::portrait(other));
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

TEST_F(Orders, AnotherCustomerWantsSomethingElse) {
    Rules::factorySetAsp(0); // which makes little yet
    CoinsService::CompileCount(1'000'000);
    for (int i = 0; i < 300; i++) {
        const auto before = Rules::readCall(0).wanted;
        ASSERT_TRUE(Rules::replaceOrder(0));
        ASSERT_NE(Rules::readCall(0).wanted, before) << i;
    }
}

// A farm may come with such customers from earlier days, or its barn may fill with what nobody asks for.
TEST_F(Orders, OneOfThreeCanAlwaysBeServedAndOneAtMostComesTooEarly) {
    struct Case {
        int product, count, inBarn; // what all three want; breads in a barn for twenty
        int leave;
    };
    for (const auto& [product, count, inBarn, leave] : {Case{2, 1, 0, 2}, Case{0, 25, 20, 1}, Case{3, 1, 20, 1}}) {
        engine::Store::get().clear();
        Rules::factorySetAsp(0);
        Rules::factorySetAsp(1);
        putIntoBarn(0, inBarn);
        for (int order = 0; order < farm::orders; order++)
            farmState().orders[size_t(order)].setAll(std::array{1, product, count, 1, int(item::coins), 10});
        Rules::factoryExam();
        EXPECT_EQ(heard[Rules::ordersChanged], leave) << product;
        heard.clear();
        if (inBarn) EXPECT_TRUE(Rules::canDeliverAny()) << product;
        Rules::factoryExam();
        EXPECT_EQ(heard[Rules::ordersChanged], 0) << product;
    }
}

// Who has spent it all can serve somebody after a few more levels.
TEST_F(Orders, TheCashSufficesForOneOfThree) {
    constexpr int fiveLevels = 100;
    openEverything();
    CoinsService::CompileCount(10'000'000);
    const auto costs = [](int order) {
        int cash = 0;
        for (const auto& [product, count] : Rules::readCall(order).wanted)
            cash += count * Rules::productProduceFan(product);
        return cash;
    };
    for (const int cash : {fiveLevels, 0}) {
        Rules::PaneCashCount(cash - Rules::FileCount());
        for (int i = 0; i < 300; i++) {
            ASSERT_TRUE(Rules::replaceOrder(i % farm::orders));
            ASSERT_LE(std::min({costs(0), costs(1), costs(2)}), fiveLevels) << i << " with " << cash;
        }
    }
}

// Nothing can be made for it. Whoever is served or sent away, the next one wants something else, and the other two stay
// while the player looks at them.
TEST_F(Orders, SomebodyTakesWhatLiesInAFullBarn) {
    constexpr int farms = 100, customers = 30;
    for (int farm = 0; farm < farms; farm++) {
        engine::Store::get().clear();
        CoinsService::CompileCount(1'000'000);
        const int factories = 1 + chance::below(farm::factories);
        for (int f = 0; f < factories; f++) Rules::factorySetAsp(f);
        for (int risen = chance::below(20); risen > 0; risen--) Rules::UncheckedExp(Rules::EnclosingExp(19));
        std::vector<int> made;
        for (int product = 0; product < factories * farm::productsEach; product++)
            if (Rules::productDispid(product) && (made.empty() || chance::percent(30))) made.push_back(product);

        for (int i = 0; i < customers; i++) {
            do putIntoBarn(made[size_t(chance::below(int(made.size())))], 1 + chance::below(8));
            while (!Rules::barnFull());
            Rules::factoryExam();
            ASSERT_TRUE(Rules::canDeliverAny()) << farm << ", " << i;

            int order = chance::below(farm::orders);
            const bool served = chance::percent(50);
            while (served && !Rules::canDeliver(order)) order = (order + 1) % farm::orders;
            const auto before = Rules::readCall(order).wanted;
            served ? void(Rules::deliver(order)) : void(Rules::replaceOrder(order));
            ASSERT_NE(Rules::readCall(order).wanted, before) << farm << ", " << i;
            ASSERT_TRUE(Rules::canDeliverAny() || !Rules::barnFull()) << farm << ", " << i;
            heard.clear();
            Rules::factoryExam();
            ASSERT_EQ(heard[Rules::ordersChanged], 0) << farm << ", " << i;
        }
    }
}

TEST_F(Orders, OneAtMostWaitsForTheFarmsLevel) {
    for (int f = 0; f < 3; f++) Rules::factorySetAsp(f);
    CoinsService::CompileCount(10'000'000);
    int waited = 0;
    for (int i = 0; i < 600; i++) {
        Rules::PaneCashCount(i % 2 * 1000 - Rules::FileCount()); // now and then there is none
        ASSERT_TRUE(Rules::replaceOrder(i % farm::orders));
        int early = 0;
        for (int order = 0; order < farm::orders; order++)
            early +=
                !std::ranges::all_of(Rules::readCall(order).wanted, Rules::productDispid, &FarmOrder::Wanted::product);
        ASSERT_LE(early, 1) << i;
        waited += early;
    }
    EXPECT_GT(waited, 100); // there is something to look forward to
}

// As a bad file may have them. Run with the sanitizers: what they pay ends in no sum that overflows.
TEST_F(Orders, AStoredOnePaysWithinReason) {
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
