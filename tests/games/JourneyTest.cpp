#include "games/journey/Journey.h"

#include <gmock/gmock.h>

#include <map>

#include "../shell/RunningEvent.h"
#include "Young/Clock.h"
#include "engine/core/WallClock.h"
#include "engine/store/Store.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"

using engine::Store;
using namespace journey;

namespace {

struct JourneyTest : RunningEvent<longJourney> {
    std::time_t now = 1'770'000'000;
    void SetUp() override {
        engine::setWallClock([this] { return now; });
        RunningEvent::SetUp();
    }
    void TearDown() override {
        RunningEvent::TearDown();
        engine::setWallClock({});
    }
    /// What the player counts: items, and the grand prize behind them.
    enum { prize = item::count };
    static Purse purse() {
        Purse all = RunningEvent::purse();
        all[prize] = grandPrize();
        all[item::journeyDice] = dice.get();
        return all;
    }
    static void gets(Purse& books, const Item& goods) {
        if (goods.item != item::balloon) books[goods.item == item::cash ? int(prize) : int(goods.item)] += goods.count;
    }
    static void setDice(int count) { ItemService::CompileCount(item::journeyDice, count - dice.get()); }
    static void setPlace(int stone) {
        std::string all;
        for (int i = 0; i < 32; i++) all += (i ? "*" : "") + std::to_string(i == 1 ? 50 : i == 4 ? stone : 0);
        Store::get().set("asiajourney_config", all);
    }
};

TEST_F(JourneyTest, AThousandJourneysComeToTheirPalaceAndEveryThrowIsInTheBooks) {
    Purse books = purse();
    std::map<int, int> throws; // by face
    for (int journeys = 0; journeys < 1000; journeys++) {
        while (!isComplete()) {
            if (!dice.get()) {
                setDice(9);
                books[item::journeyDice] += 9;
            }
            books[item::journeyDice]--;
            now++; // a building that is raised within its hour brings its prizes, too
            if (canWalk()) {
                const auto walked = walk();
                throws[walked.face]++;
                ASSERT_EQ(walked.to + walked.chest.flies, position());
                ASSERT_LE(walked.to - walked.from, points(walked.face));
                for (int stone = walked.from + 1; stone < walked.to; stone++) ASSERT_EQ(buildingAt(stone), -1);
                for (int ahead = 0; ahead < walked.chest.flies; ahead++) ASSERT_EQ(buildingAt(walked.to + ahead), -1);
                books[item::coins] += walked.coins + walked.coinsAfter;
                gets(books, walked.chest.prize);
            } else {
                const int here = buildingAt(position());
                const auto grown = raise();
                ASSERT_EQ(grown.to, raised(here));
                ASSERT_EQ(grown.coins > 0, here != palace && isRaised(here));
                books[item::coins] += grown.coins;
                for (const Item& one : grown.prizes) gets(books, one);
            }
            for (const Item& paid : claimTask()) gets(books, paid);
            ASSERT_EQ(purse(), books);
        }
        for (int each = 0; each < buildings; each++) ASSERT_TRUE(isRaised(each));
        books[item::coins] += grandPrize();
        EXPECT_EQ(collect(), books[prize]);
        EXPECT_EQ(collect(), 0);
        books[prize] = 100'000;
        books[item::journeyDice] = std::max(books[item::journeyDice], 2);
        ASSERT_EQ(purse(), books);
        EXPECT_EQ(position() + raised(0) + raised(palace), 0);
    }
    EXPECT_EQ(throws.size(), size_t(faces));
}

TEST_F(JourneyTest, ABuildingStopsThePandaUntilItIsRaised) {
    setPlace(stoneOf(0) - 1);
    EXPECT_EQ(walk().to, stoneOf(0));
    EXPECT_FALSE(canWalk());
    EXPECT_EQ(walk().face, -1);
    while (!isRaised(0)) raise();
    EXPECT_EQ(raise().face, -1);
    EXPECT_TRUE(canWalk());
}

TEST_F(JourneyTest, OnlyWhoIsQuickGetsTheThreePrizes) {
    for (const bool quick : {true, false}) {
        setPlace(stoneOf(4) - 1);
        walk();
        now += quick ? 3500 : 3601;
        EXPECT_EQ(hourLeft(4), quick ? 100 : 0);
        Raise last;
        while (!isRaised(4)) last = raise();
        EXPECT_EQ(last.coins, 11'000);
        EXPECT_EQ(last.prizes.size(), quick ? 3u : 0u);
    }
}

/// Bought as the purchase desk hands it over.
void buy(int kind) {
    longJourney.sales[size_t(kind)].paid({});
}

TEST_F(JourneyTest, BoughtHalfHoursAddUpAndChangeEveryThrow) {
    enum { coinsPack, dicePack };
    EXPECT_EQ(points(7), 20);
    const int before = dice.get();
    buy(dicePack);
    buy(dicePack);
    EXPECT_EQ(dice.get(), before + 10);
    EXPECT_EQ(superDice(), 3600);
    EXPECT_EQ(points(7), 40);
    now += 3600;
    EXPECT_EQ(points(7), 20);

    const auto coinsOnPlainStones = [] {
        int all = 0;
        for (int times = 0; times < 60; times++) {
            setPlace(0);
            if (const auto walked = walk(); stoneAt(walked.to) == Stone::plain) all += walked.coins;
        }
        return all;
    };
    EXPECT_EQ(coinsOnPlainStones(), 0);
    setPlace(0);
    buy(coinsPack);
    const std::string bought = Store::get().text("asiajourney_config");
    int paid = 0;
    for (int times = 0; times < 60; times++) {
        Store::get().set("asiajourney_config", bought);
        if (const auto walked = walk(); stoneAt(walked.to) == Stone::plain) {
            EXPECT_THAT(walked.coins, testing::AnyOf(1000, 2000));
            paid++;
        }
    }
    EXPECT_GT(paid, 0);
}

TEST_F(JourneyTest, ATaskThatWasDoneInTimeIsPaidLater) {
    EXPECT_TRUE(claimTask().empty());
    setDice(500);
    while (taskDone() < taskNeeds()) canWalk() ? void(walk()) : void(raise());
    now += 200'000;
    EXPECT_EQ(taskLeft(), 0);
    const int before = dice.get();
    EXPECT_EQ(claimTask().size(), 2u);
    EXPECT_EQ(dice.get(), before + 3);
    EXPECT_EQ(taskDone(), 0);
    EXPECT_TRUE(claimTask().empty());
    // Whatever is done too late doesn't count.
    now += 200'000;
    for (int times = 0; times < 50; times++) canWalk() ? void(walk()) : void(raise());
    EXPECT_EQ(taskDone(), 0);
}

TEST_F(JourneyTest, DiceAndATaskThatIsDoneGoAlongOnTheNextJourneyAndTicketsDoNot) {
    setPlace(stones);
    do newTask();
    while (task() != Task::points || taskNeeds() > palaceStoreys);
    longJourney.tickets.add(5);
    while (!isComplete()) raise();
    EXPECT_EQ(collect(), 100'000);
    EXPECT_EQ(std::pair(position(), raised(palace)), std::pair(0, 0));
    EXPECT_EQ(tickets(), 0);
    EXPECT_GT(dice.get(), 2);
    EXPECT_EQ(claimTask().size(), 2u);
}

/// That costs it an afternoon, not the game.
TEST_F(JourneyTest, NoDamagedNumberOfPacksLastsForever) {
    Store::get().set("asiajourney_config", [] {
        std::string all = "2147483647";
        for (int i = 0; i < 40; i++) all += "*2147483647";
        return all;
    }());
    ActivitiesManager::begin(longJourney.run);
    EXPECT_EQ(std::pair(extraCoins(), superDice()), std::pair(36'000, 36'000));
}

TEST_F(JourneyTest, AGrandPrizeThatWasNotTakenInTimeComesWithTheNextRun) {
    setPlace(stones);
    while (!isComplete()) raise();
    const int before = CoinsService::count();
    for (int run = 0; run < 2; run++) ActivitiesManager::begin(longJourney.run);
    EXPECT_EQ(CoinsService::count(), before + 100'000);
    EXPECT_EQ(std::pair(raised(palace), dice.get()), std::pair(0, 2));
}

TEST_F(JourneyTest, ANewRunKeepsWhatWasLearnedAndWhatIsBought) {
    setPlace(200);
    setLesson(board, 6);
    buy(0);
    ActivitiesManager::NecessaryEndTime(longJourney.run.type, DeferAllSecs());
    for (const int late : {0, 1}) buy(late); // their money comes too late for this run
    ActivitiesManager::begin(longJourney.run);
    EXPECT_EQ(lesson(board), 6);
    EXPECT_EQ(std::pair(extraCoins(), superDice()), std::pair(3600, 1800));
    EXPECT_EQ(position(), 0);
    EXPECT_EQ(dice.get(), 2 + 15) << "each pack has brought five more";
    EXPECT_EQ(face(), 7);
    EXPECT_GT(taskLeft(), 0);
    longJourney.tickets.add(25);
    EXPECT_EQ(longJourney.tickets.plays(), 23);
    changeTickets();
    EXPECT_EQ(dice.get(), 23);
    EXPECT_EQ(tickets(), 1);
}

} // namespace
