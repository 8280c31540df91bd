#include "shell/EventTimetable.h"

#include <gmock/gmock.h>

#include "Young/Clock.h"
#include "engine/store/Store.h"
#include "shell/Feature.h"

using engine::Store;

namespace {

constexpr int day = EventRun::day;

/// Six events of two days, which rest for five.
struct ActivitiesManagerTest : testing::Test {
    ActivitiesManagerTest() {
        constexpr FeatureId ids[] = {FeatureId::magicPair, FeatureId::wishWheel, FeatureId::roulette,
                                     FeatureId::snowman,   FeatureId::eggSmash,  FeatureId::bingo};
        constexpr EActivitiesType types[] = {EActivitiesType::magicPair, EActivitiesType::wishWheel,
                                             EActivitiesType::roulette,  EActivitiesType::snowman,
                                             EActivitiesType::eggSmash,  EActivitiesType::bingo};
        for (size_t i = 0; i < events.size(); i++) {
            events[i].run = {.type = types[i], .lasts = 2 * day};
            table.push_back({ids[i], &events[i]});
        }
        Store::get().clear();
        features::use(&table);
        Store::get().set("card_level", 31);
    }
    ~ActivitiesManagerTest() override {
        features::use();
        Store::get().clear();
    }

    int running() const {
        return int(std::ranges::count_if(events, [](const Feature& event) { return event.running(); }));
    }
    void end(Feature& event, int ago) { ActivitiesManager::NecessaryEndTime(event.run.type, DeferAllSecs() - ago); }

    std::array<Feature, 6> events;
    FeatureTable table;
};

TEST_F(ActivitiesManagerTest, FourRunAtOnce) {
    ActivitiesManager::init();
    EXPECT_EQ(running(), 4);
    ActivitiesManager::init();
    EXPECT_EQ(running(), 4);
    for (const Feature& event : events) EXPECT_LE(ActivitiesManager::getRunCount(event.run.type), 1);
}

TEST_F(ActivitiesManagerTest, ALevelCountsForWhatRanWhenItBegan) {
    ActivitiesManager::begin(events[0].run);
    features::beginAttempt();
    end(events[0], 1);
    EXPECT_TRUE(events[0].running());
    ActivitiesManager::init(); // home again
    EXPECT_FALSE(events[0].running());
}

TEST_F(ActivitiesManagerTest, NoneBeforeItsLevel) {
    Store::get().set("card_level", 30);
    ActivitiesManager::init();
    EXPECT_EQ(running(), 0);
}

TEST_F(ActivitiesManagerTest, EachRestsAfterARun) {
    for (Feature& event : events) end(event, 5 * day - 60);
    ActivitiesManager::init();
    EXPECT_EQ(running(), 0);
    for (Feature& event : events) end(event, 5 * day);
    ActivitiesManager::init();
    EXPECT_EQ(running(), 4);
}

TEST_F(ActivitiesManagerTest, ALongRunGoesOnAndKeepsItsEnd) {
    events[0].run.lasts = 9 * day;
    ActivitiesManager::begin(events[0].run);
    const int ends = ActivitiesManager::getEndIcecream(events[0].run.type);
    ActivitiesManager::init();
    EXPECT_EQ(ActivitiesManager::getEndIcecream(events[0].run.type), ends);
    EXPECT_EQ(ActivitiesManager::getRunCount(events[0].run.type), 1);
}

// No run lasts so long, but a damaged store may say so.
TEST_F(ActivitiesManagerTest, AnEndFarAheadLocksNothing) {
    for (Feature& event : events) end(event, -100 * day);
    EXPECT_EQ(running(), 0);
    ActivitiesManager::init();
    EXPECT_EQ(running(), 4);
}

TEST_F(ActivitiesManagerTest, TheOneThatRanMostWaitsForTheOthers) {
    Feature& often = events[2];
    for (int run = 0; run < 10; run++) ActivitiesManager::begin(often.run);
    end(often, 30 * day);
    ActivitiesManager::init();
    EXPECT_FALSE(often.running());
    EXPECT_EQ(running(), 4);
    // The others don't stay behind for ever.
    for (const Feature& event : events) EXPECT_GE(ActivitiesManager::getRunCount(event.run.type), 5);
}

// What was ordered in a run is known by its number.
TEST_F(ActivitiesManagerTest, OneThatRunsKeepsItsNumber) {
    ActivitiesManager::begin(events[0].run);
    for (int run = 0; run < 10; run++) ActivitiesManager::begin(events[2].run);
    ActivitiesManager::init();
    EXPECT_EQ(events[0].run.number(), 1);
}

TEST_F(ActivitiesManagerTest, ThoseThatThePlayerHasYetToComeToAreWaitedForToo) {
    for (size_t i = 0; i < 3; i++) events[i].run.leastLevel = 27;
    Store::get().set("card_level", 28);
    for (const int begin : {3, 3, 0}) {
        for (Feature& event : events) end(event, 5 * day);
        ActivitiesManager::init();
        EXPECT_EQ(running(), begin);
    }
    Store::get().set("card_level", 31);
    ActivitiesManager::init();
    EXPECT_EQ(running(), 3) << "the others";
}

TEST_F(ActivitiesManagerTest, ARuleOfItsOwnNeedsNoRoom) {
    Feature tournament{.run = {.type = EActivitiesType::tournament, .lasts = 2 * day, .due = [] { return true; }}};
    table.push_back({FeatureId::tournament, &tournament});
    features::use(&table);
    for (Feature& event : events) ActivitiesManager::begin(event.run);
    ActivitiesManager::init();
    EXPECT_TRUE(tournament.running());
}

// ---- What stays when the next run begins: what was paid for

int hammers;
constexpr int asPresent = 10;

struct PaidTicketsTest : ActivitiesManagerTest {
    PaidTicketsTest() {
        hammers = 0;
        event.run.begins = [] { hammers = asPresent; };
        event.items = {{item::hammer, [](GameItem, int by) { hammers += by; }, [] { return hammers; }}};
        ActivitiesManager::begin(event.run);
    }
    void buy(int count) {
        if (!features::keptForNextRun({item::hammer, count})) hammers += count;
    }
    void nextRun() {
        end(event, 0);
        ActivitiesManager::begin(event.run);
    }
    Feature& event = events[0];
};

TEST_F(PaidTicketsTest, BoughtBeforeTheEndOrAfterIt) {
    buy(240);
    hammers += 30; // won
    nextRun();
    EXPECT_EQ(hammers, asPresent + 240);
    end(event, 0);
    buy(40);
    ActivitiesManager::begin(event.run);
    EXPECT_EQ(hammers, asPresent + 240 + 40);
}

TEST_F(PaidTicketsTest, WhoHasUsedThePresentGetsTheNextOneAllTheSame) {
    buy(40);
    hammers -= asPresent;
    nextRun();
    EXPECT_EQ(hammers, asPresent + 40);
    hammers = 0;
    nextRun();
    EXPECT_EQ(hammers, asPresent);
}

TEST_F(PaidTicketsTest, WhatWasUsedIsGone) {
    buy(50);
    hammers = 5;
    ActivitiesManager::init();
    hammers += 100; // won since
    nextRun();
    EXPECT_EQ(hammers, asPresent + 5);
}

} // namespace
