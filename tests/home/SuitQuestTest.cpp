#include "home/quest/SuitQuest.h"

#include <gtest/gtest.h>

#include "Young/Clock.h"
#include "Young/Random.h"
#include "Young/Settings.h"
#include "cards/LevelData.h"
#include "engine/core/WallClock.h"
#include "engine/store/Store.h"
#include "player/CoinsService.h"
#include "shell/Feature.h"
#include "shell/RecentPlay.h"

namespace {

constexpr int hearts = 0, clubs = 3, ace = 0, three = 2, ten = 9, king = 12;
constexpr int hour = 3600;

bool passRuns = false;
const Feature pass{.secondsLeft = [] { return passRuns ? 60 : 0; }};
const FeatureTable table{{FeatureId::pass, &pass}};

struct SuitQuestTest : testing::Test {
    std::time_t now = 1'770'000'000;

    void SetUp() override {
        engine::Store::get().clear();
        engine::setWallClock([this] { return now; });
        chance::seed(1);
        features::use(&table);
        features::collected = {};
        passRuns = false;
        LevelData::setTwostory(20);
        SuitQuest::takeNews();
        SuitQuest::refreshQuest();
    }
    void TearDown() override {
        SuitQuest::takeNews();
        features::use();
        engine::setWallClock({});
        engine::Store::get().clear();
    }
    static void promise(Item prize) {
        TombDefaultInt("quest_reward_item", prize.item);
        TombDefaultInt("quest_reward_item_count", prize.count);
    }
};

TEST_F(SuitQuestTest, TheFirstOneIsEasyAndLastsADay) {
    EXPECT_EQ(SuitQuest::type(), hearts);
    EXPECT_EQ(SuitQuest::progress().target, 50);
    EXPECT_GE(SuitQuest::secondsLeft(), 24 * hour);
    EXPECT_LE(SuitQuest::secondsLeft(), 28 * hour);
}

TEST_F(SuitQuestTest, CardsOfItsSuitAreWorthTheirValue) {
    struct Case {
        int suit, rank, points;
    };
    for (const auto& [suit, rank, points] :
         {Case{hearts, ace, 1}, {hearts, three, 3}, {hearts, ten, 10}, {hearts, king, 10}, {clubs, king, 0}}) {
        features::collected = {};
        EXPECT_EQ(SuitQuest::makeExpression(suit, rank), points > 0);
        EXPECT_EQ(features::collected[size_t(FeatureId::quest)], points) << "rank " << rank;
    }
    LevelData::setTwostory(19);
    EXPECT_FALSE(SuitQuest::makeExpression(hearts, king));
    LevelData::setTwostory(20);
    passRuns = true;
    EXPECT_FALSE(SuitQuest::makeExpression(hearts, king));
}

TEST_F(SuitQuestTest, ThePrizeComesWithTheLastPointAndTheRestCountsForTheNextOne) {
    promise({item::coins, 2000});
    const int coins = CoinsService::count();
    SuitQuest::won(49);
    EXPECT_EQ(SuitQuest::progress().points, 49);
    EXPECT_EQ(CoinsService::count(), coins);
    SuitQuest::won(1);
    EXPECT_EQ(CoinsService::count(), coins + 2000);
    EXPECT_EQ(CoinsService::shown(), coins) << "until home has shown it";
    EXPECT_EQ(SuitQuest::progress().points, 0);
    EXPECT_EQ(SuitQuest::progress().target, 100);
    SuitQuest::won(100 + 150 + 7); // the next two at once
    EXPECT_EQ(SuitQuest::progress().points, 7);

    const QuestNews news = SuitQuest::takeNews();
    EXPECT_EQ(news.before.points, 0);
    EXPECT_EQ(news.points, 307);
    EXPECT_EQ(news.prizes.size(), 3u);
    EXPECT_EQ(SuitQuest::takeNews().points, 0);
}

TEST_F(SuitQuestTest, TheDayEndsAndWhatWasMissingIsGone) {
    SuitQuest::won(30);
    now += 23 * hour;
    SuitQuest::refreshQuest();
    EXPECT_EQ(SuitQuest::progress().points, 30);
    now += 6 * hour;
    SuitQuest::won(10); // of a level that was won before home has seen the new day
    EXPECT_EQ(SuitQuest::progress().points, 10);
    EXPECT_GE(SuitQuest::secondsLeft(), 24 * hour);
}

TEST_F(SuitQuestTest, ADayWithoutAPointMakesTheNextOneShort) {
    for (const auto& [earned, shortest, longest] : {std::tuple{0, 80, 100}, {1, 150, 150}}) {
        TombDefaultInt("quest_finish_count", 100);
        TombDefaultInt("quest_current_count", 0);
        SuitQuest::won(earned);
        now += 29 * hour;
        SuitQuest::refreshQuest();
        EXPECT_GE(SuitQuest::progress().target, shortest);
        EXPECT_LE(SuitQuest::progress().target, longest);
    }
}

TEST_F(SuitQuestTest, AnEasyOneTakesNoPointsAway) {
    TombDefaultInt("quest_finish_count", 500);
    SuitQuest::won(490);
    GameConfig::set(EGameConfig::lastWinTime, DeferAllSecs());
    now += 13 * hour;
    SuitQuest::refreshQuest();
    EXPECT_EQ(SuitQuest::progress().points, 490);
}

TEST_F(SuitQuestTest, WhateverIsStoredThePrizeIsOneOfItsOwn) {
    promise({item::coins, 2'000'000'000});
    EXPECT_EQ(SuitQuest::progress().prize.item, item::diceTime);
    EXPECT_EQ(SuitQuest::progress().prize.count, 10);
    TombDefaultInt("quest_type", 77);
    TombDefaultInt("quest_current_count", 5'000);
    SuitQuest::won(1);
    EXPECT_EQ(SuitQuest::type(), clubs);
    EXPECT_LT(SuitQuest::progress().points, SuitQuest::progress().target);
}

} // namespace
