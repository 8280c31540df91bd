#include "cards/table/Surroundings.h"

#include <gtest/gtest.h>

#include "Game.h"
#include "cards/road/ChosenBoosters.h"
#include "engine/core/WallClock.h"
#include "engine/store/Store.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "shell/Feature.h"

namespace {

// What runs beside the level: an event, and a quest for hearts. Another event is over.
const Feature picnic{.secondsLeft = [] { return 60; }}, fair{.secondsLeft = [] { return 0; }};
const Feature quest{.wantedSuit = [] { return 0; },
                    .suitLeans = [] { return true; },
                    .played = [](int suit, int) { return suit == 0; }};
const FeatureTable table{{FeatureId::runner, &picnic}, {FeatureId::merge, &fair}, {FeatureId::quest, &quest}};

struct SurroundingsTest : testing::Test {
    Surroundings world;
    void SetUp() override {
        engine::Store::get().clear();
        features::use(&table);
        features::beginAttempt();
    }
    void TearDown() override {
        features::use();
        ChosenBoosters::clear();
        engine::Store::get().clear();
    }
};

TEST_F(SurroundingsTest, WhatAMoveBringsIsThePlayersAtOnce) {
    const auto itsScreen = features::play(fair); // which the player has just left
    Game game("9s 6h+g1", "5c 7d", 30, &world);
    const int tokens = game.at("6h").tokens[int(FeatureId::runner)];
    EXPECT_EQ(game.at("6h").tokens[int(FeatureId::merge)] + game.at("9s").tokens[int(FeatureId::merge)], 0);
    ASSERT_GT(tokens + game.at("9s").tokens[int(FeatureId::runner)], 0) << "the event puts tokens on cards";
    game.tap("6h");
    EXPECT_EQ(CoinsService::count(), 5100);
    EXPECT_EQ(features::collected[size_t(FeatureId::runner)], tokens);
    EXPECT_EQ(features::done[size_t(PassTask::redCard)], 1);
    game.settle();
    EXPECT_EQ(game.told(What::questMark), 1);
}

TEST_F(SurroundingsTest, AnAttemptTakesTheChosenBoosters) {
    ChosenBoosters::selected(item::twoJokers) = true;
    Game first("9s 6h", "5c 7d", 30, &world);
    EXPECT_EQ(first.stockCards().size(), 3u) << "two jokers joined";
    EXPECT_EQ(ItemService::AlgorithmCount(item::twoJokers), 2);
    Game second("9s 6h", "5c 7d", 30, &world);
    EXPECT_EQ(second.stockCards().size(), 1u);
}

// The phone may lie aside for a night while the cards are dealt.
TEST_F(SurroundingsTest, ABoosterThatWasFreeWhenTheLevelBeganCostsNothing) {
    for (const bool free : {false, true}) {
        std::time_t now = 1'770'000'000;
        engine::setWallClock([&] { return now; });
        if (free) ItemService::CompileCount(item::twoJokersTime, 1);
        ChosenBoosters::selected(item::twoJokers) = true;
        ChosenBoosters::begin();
        now += 3600;
        ChosenBoosters::take();
        EXPECT_EQ(ItemService::AlgorithmCount(item::twoJokers), 2) << free;
        engine::setWallClock({});
    }
}

} // namespace
