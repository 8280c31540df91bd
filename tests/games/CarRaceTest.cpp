#include "games/race/CarRace.h"

#include <gmock/gmock.h>

#include "../shell/RunningEvent.h"
#include "Young/Clock.h"
#include "Young/StarList.h"
#include "engine/store/Store.h"
#include "player/ItemService.h"
#include "player/Lives.h"

using engine::Store;
using testing::ElementsAre;

namespace {

struct CarRaceTest : RunningEvent<carRace> {
    static void store(const std::string& race) { Store::get().set("car_real_config", race); }
    static void win(int levels) {
        while (levels--) carRace.won({});
    }
    static int boosters() {
        int all = 0;
        for (int booster = item::joker; booster <= item::twoJokers; booster++)
            all += ItemService::AlgorithmCount(GameItem(booster));
        return all;
    }
};

TEST_F(CarRaceTest, ThePrizeIsThePlayersWithTheWinThatBringsThemToTheFinish) {
    const int before = boosters();
    win(14);
    EXPECT_EQ(boosters(), before);
    EXPECT_FALSE(race::hasWon());
    win(1);
    EXPECT_TRUE(race::hasWon());
    EXPECT_EQ(boosters(), before + 7);
    EXPECT_TRUE(Lives::isVeryLive());
    win(5);
    EXPECT_EQ(boosters(), before + 7);
    EXPECT_EQ(race::steps(race::player), race::finish);
}

TEST_F(CarRaceTest, HomeShowsEachFourthStepAndTheFinish) {
    std::vector<int> seen;
    for (int step = 1; step <= race::finish; step++) {
        win(1);
        if (!race::HoorayShow()) continue;
        race::show(race::player);
        seen.push_back(step);
    }
    EXPECT_THAT(seen, ElementsAre(4, 8, 12, 15));
}

TEST_F(CarRaceTest, TheNextRaceWaitsForTheThirdCar) {
    win(race::finish);
    EXPECT_TRUE(race::canAddHide());
    store("16*17*14*0*0*0*100*0*0*0*0*0*0*0*" + std::to_string(DeferAllSecs() - 60));
    race::checkDestinationAddLevels();
    EXPECT_FALSE(race::canAddHide());
}

TEST_F(CarRaceTest, WhoIsThroughKeepsTheirPlace) {
    store("14*3*15*0*0"); // the second rival is through
    win(1);
    EXPECT_THAT(race::MetalRanks(), ElementsAre(2, 0, 1, 3, 4));
    EXPECT_EQ(race::userHealthy(), 1);
}

TEST_F(CarRaceTest, WithThreeCarsThroughNobodyMoves) {
    store("14*15*16*17*2*0*0*0*100");
    win(1);
    EXPECT_EQ(race::steps(race::player), 14);
    EXPECT_FALSE(race::canAddHide());
    EXPECT_FALSE(race::hasWon());
}

TEST_F(CarRaceTest, RivalsDriveOncePerMinuteThatHasPassed) {
    const int now = DeferAllSecs();
    const struct {
        int lastRoll, steps;
    } cases[] = {{now - 59, 0}, {now - 60, 1}, {now - 300, 5}, {now - 90'000, 15}, {0, 0}, {now + 500, 0}};
    for (const auto& [lastRoll, steps] : cases) {
        store("0*0*0*0*0*100*0*0*0*0*0*0*0*0*" + std::to_string(lastRoll));
        race::checkDestinationAddLevels();
        EXPECT_EQ(race::steps(1), steps) << now - lastRoll;
        race::checkDestinationAddLevels();
        EXPECT_EQ(race::steps(1), steps) << "again";
    }
}

TEST_F(CarRaceTest, EachNewRaceHasOneRivalOfEachKind) {
    using testing::AllOf, testing::Ge, testing::Le;
    const StarList stored("car_real_config", 18);
    for (int races = 0; races < 100; races++) {
        std::vector<int> chances;
        win(race::finish);
        ActivitiesManager::begin(carRace.run);
        EXPECT_EQ(race::steps(race::player), 0);
        for (int rival = 0; rival < 4; rival++) chances.push_back(stored.get(5 + rival));
        std::ranges::sort(chances);
        EXPECT_THAT(chances, ElementsAre(AllOf(Ge(5), Le(14)), AllOf(Ge(15), Le(24)), AllOf(Ge(30), Le(39)),
                                         AllOf(Ge(45), Le(54))));
    }
}

} // namespace
