#include <gmock/gmock.h>

#include "Farm.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

struct Factories : Farm {
    void SetUp() override {
        Farm::SetUp();
        Rules::factorySetAsp(0);
        Rules::PaneCashCount(10'000);
        while (Rules::extendQueue(0) == FarmStep::done) {
        }
    }
    /// Minutes that pass while nobody looks.
    void away(int minutes) {
        now += minutes * minute;
        Rules::factoryExam();
    }
    static void produce(int count) {
        for (int i = 0; i < count; i++) ASSERT_EQ(Rules::produce(0, 0), FarmStep::done);
    }
};

TEST_F(Factories, WhatWasMadeWhileTheGameWasOffIsThere) {
    produce(5); // ten minutes each
    away(9);
    EXPECT_THAT(shelf(0), IsEmpty());
    away(26); // 35: three are done, the fourth is half done
    EXPECT_THAT(shelf(0), SizeIs(3));
    EXPECT_EQ(Rules::secondsLeft(0), 5 * minute);
    away(1000);
    EXPECT_THAT(shelf(0), SizeIs(5));
    EXPECT_FALSE(Rules::factoryIsFunction(0));
    produce(1); // begins now, not when the last one was finished
    EXPECT_EQ(Rules::secondsLeft(0), 10 * minute);
}

TEST_F(Factories, AFullShelfStopsTheFactoryUntilThereIsRoom) {
    produce(5);
    away(50);
    produce(3);
    away(300);
    EXPECT_THAT(shelf(0), SizeIs(6));
    EXPECT_THAT(queue(0), SizeIs(2));
    EXPECT_EQ(Rules::collect(0, 2), FarmStep::done);
    EXPECT_EQ(Rules::secondsLeft(0), 10 * minute);
    away(9);
    EXPECT_THAT(shelf(0), SizeIs(5));
    away(1);
    EXPECT_THAT(shelf(0), SizeIs(6));
}

TEST_F(Factories, ASpeedUpCostsWhatIsLeftAndIsNeverPaidForNothing) {
    produce(2);
    const int cash = Rules::FileCount();
    now += 5 * minute;
    EXPECT_EQ(Rules::speedUpPrice(0), 5);
    EXPECT_EQ(Rules::speedUp(0), FarmStep::done);
    EXPECT_EQ(Rules::FileCount(), cash - 5);
    EXPECT_THAT(shelf(0), SizeIs(1));
    EXPECT_EQ(Rules::secondsLeft(0), 10 * minute);

    now += 10 * minute; // ready in the moment in which the finger comes down
    EXPECT_EQ(Rules::speedUp(0), FarmStep::done);
    EXPECT_EQ(Rules::FileCount(), cash - 5);
    EXPECT_THAT(shelf(0), SizeIs(2));
    EXPECT_EQ(Rules::speedUp(0), FarmStep::impossible);
}

TEST_F(Factories, WhatCantBeDoneChangesNothing) {
    EXPECT_EQ(Rules::produce(0, 1), FarmStep::impossible); // not known yet
    EXPECT_EQ(Rules::produce(0, 3), FarmStep::impossible); // another factory's
    EXPECT_EQ(Rules::produce(1, 3), FarmStep::impossible); // not built
    EXPECT_EQ(Rules::extendQueue(0), FarmStep::impossible);
    EXPECT_EQ(Rules::collect(0, 0), FarmStep::impossible);
    produce(5);
    EXPECT_EQ(Rules::produce(0, 0), FarmStep::noRoom);
    away(10);
    Rules::PaneCashCount(9 - Rules::FileCount());
    EXPECT_EQ(Rules::produce(0, 0), FarmStep::notEnoughCash);
    putIntoBarn(4, Rules::barnCapacity());
    EXPECT_EQ(Rules::collect(0, 0), FarmStep::noRoom);
    EXPECT_THAT(Rules::collectAll(), IsEmpty());
    EXPECT_EQ(Rules::FileCount(), 9);
    EXPECT_THAT(shelf(0), SizeIs(1));
}

TEST_F(Factories, CollectingAllTakesEachProductOnceAndMayOverfillTheBarn) {
    produce(5);
    away(50);
    putIntoBarn(4, Rules::barnCapacity() - 1);
    EXPECT_THAT(Rules::collectAll(), SizeIs(5));
    EXPECT_THAT(Rules::collectAll(), IsEmpty());
    EXPECT_EQ(Rules::barnItemTie(0), 5);
    EXPECT_GT(Rules::barnItemDecayCount(), Rules::barnCapacity());
}

// The list with all that they make may be lost, but they stand there.
TEST_F(Factories, OnesThatAreBuiltAreOpen) {
    buildAll(farm::chapters[0].factories[0].built);
    ASSERT_TRUE(Rules::PaletteIsSetup(0));
    engine::Store::get().erase("farm_config");
    EXPECT_TRUE(Rules::PaletteIsSetup(0));
    EXPECT_FALSE(Rules::PaletteIsSetup(1));
}

TEST_F(Factories, PlacesInTheQueueHaveTheirPrices) {
    Rules::factorySetAsp(3);
    std::vector<int> prices;
    for (int before = Rules::FileCount(); Rules::extendQueue(3) == FarmStep::done; before = Rules::FileCount())
        prices.push_back(before - Rules::FileCount());
    EXPECT_THAT(prices, ElementsAre(300, 800, 1500));
    EXPECT_EQ(Rules::PastProductInteractsBuyIndex(3), 5);
}

} // namespace
