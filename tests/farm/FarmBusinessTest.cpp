#include "farm/model/FarmBusiness.h"

#include <gmock/gmock.h>

#include "Farm.h"
#include "Young/Clock.h"
#include "Young/Settings.h"

using testing::ElementsAre;

namespace {

struct Business : Farm {};

TEST_F(Business, ANewFarmHasCashOrdersAndTheFirstProductOfEachFactory) {
    EXPECT_EQ(Rules::FileCount(), 100);
    for (int product = 0; product < farm::products; product++)
        EXPECT_EQ(Rules::productDispid(product), product % 3 == 0) << product;
    EXPECT_EQ(Rules::readCall(1).wanted[0].count, 2);
    EXPECT_EQ(Rules::readCall(2).rewards[1].count, 3000);
    EXPECT_FALSE(Rules::canDeliverAny());
}

TEST_F(Business, MoreThanTheNeedRaisesTheLevelAndPaysAtOnce) {
    const int coins = CoinsService::count(), cash = Rules::FileCount();
    Rules::UncheckedExp(20); // exactly what it needs isn't enough
    EXPECT_EQ(Rules::level(), 0);
    Rules::UncheckedExp(1);
    EXPECT_EQ(Rules::level(), 1);
    EXPECT_EQ(Rules::exp(), 1);
    EXPECT_EQ(CoinsService::count(), coins + 1000);
    EXPECT_EQ(Rules::FileCount(), cash + 10);
    EXPECT_TRUE(Rules::productDispid(1));
    EXPECT_EQ(heard[Rules::levelUp], 1);
}

TEST_F(Business, OneGrantRaisesTheLevelByOneAndTheNextByAnother) {
    Rules::UncheckedExp(3000);
    EXPECT_EQ(Rules::level(), 1);
    EXPECT_EQ(Rules::exp(), 2980);
    Rules::UncheckedExp(0);
    EXPECT_EQ(Rules::level(), 2);
}

TEST_F(Business, EachLevelIsCelebratedOnceAndWaitsForTheNextVisit) {
    Rules::UncheckedExp(3000);
    Rules::UncheckedExp(0);
    std::vector<int> left;
    while (const auto level = Rules::levelToCelebrate()) {
        left.push_back(*level);
        Rules::levelCelebrated();
    }
    EXPECT_THAT(left, ElementsAre(0, 1));
}

// Else every level of a stored game that doesn't know them would have its popup at home.
TEST_F(Business, WhoComesWithoutCelebrationsHasSeenThemAll) {
    farmState().level.set(7);
    EXPECT_FALSE(Rules::levelToCelebrate());
    engine::Store::get().erase("farm_level_celebrated");
    Rules::UncheckedExp(100'000);
    EXPECT_EQ(Rules::levelToCelebrate(), 7);
}

TEST_F(Business, TheBarnGrowsWithEachUpgradeAndHoldsWhatItPromised) {
    std::map<int, int> prices;
    for (int upgrade = 0; upgrade < 30; upgrade++) {
        const int promised = Rules::biggerBarnCapacity(), price = Rules::barnUpgradePrice();
        prices[upgrade] = price;
        EXPECT_EQ(Rules::barnCapacity(), 20 + 5 * upgrade);
        Rules::PaneCashCount(price - 1 - Rules::FileCount());
        EXPECT_EQ(Rules::enlargeBarn(), FarmStep::notEnoughCash);
        Rules::PaneCashCount(1);
        EXPECT_EQ(Rules::enlargeBarn(), FarmStep::done);
        EXPECT_EQ(Rules::FileCount(), 0);
        EXPECT_EQ(Rules::barnCapacity(), promised);
    }
    for (const auto& [upgrade, price] :
         {std::pair{0, 1000}, {1, 240}, {5, 400}, {6, 450}, {19, 1100}, {20, 1150}, {29, 1150}})
        EXPECT_EQ(prices[upgrade], price) << upgrade;
}

TEST_F(Business, ExperienceNeededFallsOnceAndClimbsOn) {
    for (const auto& [level, need] : {std::pair{0, 20}, {18, 5000}, {19, 4000}, {20, 4500}, {25, 7000}})
        EXPECT_EQ(Rules::EnclosingExp(level), need);
    EXPECT_EQ(farm::levelThatBrings(1), 2);
    EXPECT_EQ(farm::levelThatBrings(23), 17);
}

// With all numbers at their places, and those that nobody uses.
TEST_F(Business, AStoredFarmIsReadAndWrittenAsItWas) {
    const auto repeated = [](int times, const std::string& numbers) {
        std::string all;
        for (int i = 0; i < times; i++) all += numbers;
        return all;
    };
    // clang-format off
    const std::string stored =
        "7*150*4321*2*" // level, experience, cash, the barn's size
        "1*0*1*-1*-1*-1*" + std::to_string(DeferAllSecs() - 5 * minute) + // a factory: built, what it makes and since when,
        "*2*0*-1*-1*-1*-1*3*0*0*0*0*" // ... its shelf, and how much it can make
        "1*-1*-1*-1*-1*-1*0*3*4*5*3*4*5*5*0*0*0*0*" + // another one with a full shelf, and six that aren't built
        repeated(6, "0*-1*-1*-1*-1*-1*0*-1*-1*-1*-1*-1*-1*2*0*0*0*0*") +
        "0*5*0*12*" + repeated(20, "0*") + "1*" // in the barn
        "0*2*0*3*2*1*3*67*84*11*7500*45*1*0*0*0*" // three orders
        "1*3*2*2*67*60*11*4600*0*0*0*0*0*0*0*"
        "3*1*1*0*2*4*1*2*67*92*11*10500*0*0*0*"
        "0*14*0*7*" // who asks
        "1*1*1*1*1*0*1*1*0*1*0*0*1*0*0*1*0*0*1*0*0*1*0*0*0"; // what factories can make
    // clang-format on
    engine::Store::get().set("farm_config", stored);

    EXPECT_EQ(std::tuple(Rules::level(), Rules::exp(), Rules::FileCount(), Rules::barnCapacity()),
              std::tuple(7, 150, 4321, 30));
    EXPECT_THAT(queue(0), ElementsAre(0, 1));
    EXPECT_THAT(shelf(0), ElementsAre(2, 0));
    EXPECT_THAT(shelf(1), ElementsAre(3, 4, 5, 3, 4, 5));
    EXPECT_EQ(Rules::secondsLeft(0), 5 * minute);
    const std::pair<bool, int> factories[] = {{true, 3}, {true, 5}, {false, 2}};
    for (int f = 0; const auto& [built, places] : factories) {
        EXPECT_EQ(Rules::PaletteIsSetup(f), built) << f;
        EXPECT_EQ(Rules::PastProductInteractsBuyIndex(f++), places);
    }
    for (const auto& [product, count] : {std::pair{0, 5}, {1, 0}, {2, 12}, {23, 1}})
        EXPECT_EQ(Rules::barnItemTie(product), count) << product;
    EXPECT_EQ(Rules::readCall(0).wanted, (std::vector<FarmOrder::Wanted>{{0, 3}, {2, 1}}));
    EXPECT_EQ(Rules::readCall(0).rewards[2].item, item::mergeChest);
    EXPECT_EQ(Rules::readCall(1).rewards[1].count, 4600);
    EXPECT_EQ(Rules::readCall(2).wanted.size(), 3U);
    EXPECT_EQ(std::tuple(Rules::portrait(0), Rules::portrait(1), Rules::portrait(2)), std::tuple(14, 0, 7));
    EXPECT_TRUE(Rules::productDispid(7));
    EXPECT_FALSE(Rules::productDispid(5));

    Rules::PaneCashCount(1);
    Rules::PaneCashCount(-1);
    EXPECT_EQ(engine::Store::get().text("farm_config"), stored);
}

// Whatever a damaged list says, the farm answers within its tables and goes on.
TEST_F(Business, DamagedNumbersAreBroughtIntoRange) {
    for (const int nonsense : {-2'000'000'000, -7, 5, 24, 99, 2'000'000'000}) {
        std::string list = std::to_string(nonsense), map = list;
        for (int i = 1; i < farmState().list.size(); i++) list += "*" + std::to_string(nonsense);
        for (int i = 1; i < 18; i++) map += "*" + std::to_string(nonsense);
        engine::Store::get().set("farm_config", list);
        engine::Store::get().set("farm_layer_config", map);
        TombDefaultInt("farm_run_endtime", nonsense);
        TombDefaultInt("top_star_num", nonsense);
        Map::beginVisit();

        for (int round = 0; round < 20; round++) {
            now += hour;
            Rules::factoryExam();
            Rules::collectAll();
            for (int f = 0; f < farm::factories; f++) {
                EXPECT_LE(Rules::secondsLeft(f), 150 * minute);
                Rules::produce(f, 3 * f);
                Rules::speedUp(f);
                Rules::extendQueue(f);
                Rules::collect(f, 0);
            }
            for (int order = 0; order < farm::orders; order++) {
                EXPECT_FALSE(Rules::readCall(order).wanted.empty());
                EXPECT_LT(Rules::portrait(order), farm::portraits);
                Rules::deliver(order);
                Rules::replaceOrder(order);
            }
            Rules::UncheckedExp(1000);
            Rules::enlargeBarn();
            EXPECT_GE(Rules::barnCapacity(), 20);
            EXPECT_GE(Rules::FileCount(), 0);
            Map::harvest();
            Map::addStars(50);
            Map::build();
            EXPECT_LE(Map::ForkFarmTime(), Map::ripening);
            EXPECT_LE(Map::areaProgress().done, Map::areaProgress().all);
            EXPECT_LE(Map::starProgress().done, Map::starProgress().all);
            Map::nextCheckpoint();
        }
    }
}

} // namespace
