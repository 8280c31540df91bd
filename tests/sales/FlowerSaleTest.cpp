#include "sales/flowers/FlowerSale.h"

#include <gmock/gmock.h>

#include "../player/Evening.h"

using engine::Store;
using testing::ElementsAre;
using testing::Pair;

namespace {

struct FlowerSaleTest : Evening {
    void SetUp() override {
        Evening::SetUp();
        ActivitiesManager::begin(flowerSale.run);
    }
    static std::vector<std::pair<int, int>> listed(const std::vector<Item>& goods) {
        std::vector<std::pair<int, int>> all;
        for (const auto& [item, count] : goods) all.emplace_back(item, count);
        return all;
    }
    /// As the purchase desk does, when the phone reports the pack.
    static Product comes(int pack) {
        const Product product = asOrdered(flowerSale.sales[0].products[size_t(pack)]);
        flowerSale.sales[0].paid(product);
        return product;
    }
};

TEST_F(FlowerSaleTest, APackHoldsWhatWasPickedWhenItWasOrdered) {
    EXPECT_THAT(listed(comes(1).goods), ElementsAre(Pair(11, 42'000), Pair(1, 12), Pair(4, 11))) << "never ordered";
    EXPECT_EQ(flowers::getHappyTimes(1), 1);
    flowers::choose(2, 0, 3);
    flowers::choose(2, 1, 0);
    EXPECT_EQ(flowers::openSlot(2), 2);
    flowers::choose(2, 2, 0);
    EXPECT_FALSE(flowers::openSlot(2));
    flowers::buy(2);
    flowers::choose(2, 0, 1); // thinks again, too late
    EXPECT_THAT(listed(comes(2).goods), ElementsAre(Pair(11, 90'000), Pair(6, 28), Pair(2, 50)));
    EXPECT_EQ(flowers::getHappyTimes(2), 1);

    ActivitiesManager::begin(flowerSale.run);
    EXPECT_TRUE(flowers::nothingChosen());
    EXPECT_EQ(comes(2).goods.front().count, 90'000);
    EXPECT_EQ(flowers::getHappyTimes(2), 0) << "it belongs to the last sale";
}

TEST_F(FlowerSaleTest, ShowsItselfEachHourUntilOneIsMissed) {
    const auto shows = flowers::HoorayShow;
    EXPECT_TRUE(shows());
    now += 3601;
    EXPECT_FALSE(shows()) << "the first hour has gone by unseen";
    Store::get().set("flower_sale_config", "-1*-1*-1*-1*-1*-1*-1*-1*-1*0*0*0*1");
    EXPECT_TRUE(shows());
    Store::get().set("flower_sale_config", "-1*-1*-1*-1*-1*-1*-1*-1*-1*0*0*0*23");
    now += EventRun::day;
    EXPECT_FALSE(shows()) << "it is over";
}

TEST_F(FlowerSaleTest, AStoredChoiceIsOneThatThereIs) {
    Store::get().set("flower_sale_config", "9*-5*7*3*3*3*3*3*3*9*-1*0*0");
    EXPECT_EQ(flowers::chosen(0, 0)->item, item::lifeRefill);
    EXPECT_FALSE(flowers::chosen(0, 1));
    EXPECT_FALSE(flowers::chosen(0, 2));
    EXPECT_EQ(flowers::getHappyTimes(0), 2);
    EXPECT_EQ(flowers::getHappyTimes(1), 0);
}

} // namespace
