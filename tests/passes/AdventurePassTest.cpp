#include "passes/adventure/AdventurePass.h"

#include <gmock/gmock.h>

#include <set>

#include "../player/Evening.h"
#include "Young/Clock.h"
#include "Young/Random.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/Rewards.h"

using engine::Store;
using pass::Line;

namespace {

struct AdventurePassTest : Evening {
    void SetUp() override {
        Evening::SetUp();
        chance::seed(5);
        ActivitiesManager::begin(adventurePass.run);
        pass::refresh();
    }

    struct Record {
        int lap = 1, tier = 1, vip = 0, points = 0, boxes = 0;
        std::array<int, 3> kinds{0, 1, 2}, stages{}, done{}, seen{};
        int taken = 0; // all of them, or none
    };
    static void store(const Record& r) {
        std::vector<int> all{2, r.lap, r.tier, 0, 0, r.vip, r.points, r.points, r.boxes, r.lap == 1 && r.tier == 10};
        for (const auto& each : {r.kinds, r.stages, r.done, r.seen}) all.insert(all.end(), each.begin(), each.end());
        all.insert(all.end(), 20, r.taken);
        std::string text;
        for (const int one : all) text += (text.empty() ? "" : "*") + std::to_string(one);
        Store::get().set("adventure_pass_config", text);
    }
    static std::string stored() { return Store::get().text("adventure_pass_config"); }
    static void win(const std::vector<std::pair<PassTask, int>>& done) {
        WonLevel level;
        for (const auto& [task, times] : done) level.done[size_t(task)] = times;
        adventurePass.won(level);
    }
};

TEST_F(AdventurePassTest, ARunBeginsAnewAndKeepsTheLessons) {
    pass::setLesson(3);
    store({.lap = 2, .tier = 14, .vip = 1, .points = 70, .boxes = 3, .taken = 1});
    pass::setLesson(3);
    ActivitiesManager::begin(adventurePass.run);
    EXPECT_EQ(stored(), "2*1*1*0*3*0*0*0*0*0*0*1*2*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0");
}

TEST_F(AdventurePassTest, AWonLevelBringsEveryTaskForwardThatItIsAbout) {
    store({.kinds = {4, 10, 8}, .stages = {1, 1, 2}});
    win({{PassTask::firstSuit, 12}, {PassTask::redCard, 20}, {PassTask::coinOfLevel, 5000}, {PassTask::blackCard, 9}});
    EXPECT_EQ(pass::task(0).done, 12);
    EXPECT_EQ(pass::task(1).done, 20);
    EXPECT_EQ(pass::task(2).done, 4000) << "no more than it takes";
    EXPECT_TRUE(pass::task(2).finished());

    ActivitiesManager::NecessaryEndTime(EActivitiesType::pass, DeferAllSecs());
    win({{PassTask::firstSuit, 12}});
    EXPECT_EQ(pass::task(0).done, 12) << "the pass is over";
}

TEST_F(AdventurePassTest, PointsLeadFromTierToTier) {
    struct Case {
        const char* what;
        Record before;
        int tier, points, boxes;
        bool complete;
        size_t way;
    };
    // Each task is finished, and brings 120 points.
    constexpr std::array<int, 3> rich{8, 8, 8}, hard{2, 2, 2}, one{4000, 1, 1}, all{4000, 4000, 4000};
    for (const Case& c : {
             Case{"over two tiers",
                  {.tier = 2, .points = 30, .kinds = rich, .stages = hard, .done = one},
                  4,
                  50,
                  0,
                  false,
                  3},
             {"the first lap's end keeps nothing",
              {.tier = 9, .points = 150, .kinds = rich, .stages = hard, .done = one},
              10,
              0,
              0,
              true,
              1},
             {"and gains nothing more", {.tier = 10, .kinds = rich, .stages = hard, .done = one}, 10, 0, 0, true, 0},
             {"a box behind the second lap's end",
              {.lap = 2, .tier = 10, .points = 900, .kinds = rich, .stages = hard, .done = all},
              11,
              260,
              1,
              false,
              2},
             {"its last tier is none yet",
              {.lap = 2, .tier = 9, .points = 500, .kinds = rich, .stages = hard, .done = one},
              10,
              20,
              0,
              false,
              2},
         }) {
        store(c.before);
        const auto news = pass::handIn();
        ASSERT_TRUE(news) << c.what;
        EXPECT_EQ(news->way.size(), c.way) << c.what;
        EXPECT_EQ(pass::tier(), c.tier) << c.what;
        EXPECT_EQ(pass::stretch().from, c.points) << c.what;
        EXPECT_EQ(pass::boxes(), c.boxes) << c.what;
        EXPECT_EQ(pass::isComplete(), c.complete) << c.what;
        EXPECT_FALSE(pass::handIn()) << c.what << ": they pay once";
    }
}

TEST_F(AdventurePassTest, AFinishedTaskMakesRoomForAnyKindThatIsNotThereYet) {
    std::set<int> kinds;
    for (int i = 0; i < 300; i++) {
        store({.kinds = {3, 5, 7}, .done = {2, 20, 4}});
        pass::handIn();
        EXPECT_EQ(pass::task(0).done, 2);
        EXPECT_EQ(pass::task(1).done, 0);
        kinds.insert(int(pass::task(1).kind));
    }
    EXPECT_EQ(kinds, (std::set{0, 1, 2, 4, 5, 6, 8, 9, 10, 11, 12}));
}

TEST_F(AdventurePassTest, ATaskThatWasNotBegunGetsItsFirstStepWithAnother) {
    store({.kinds = {0, 3, 2}, .done = {0, 19, 20}, .seen = {0, 19, 0}});
    const auto news = pass::handIn();
    ASSERT_TRUE(news);
    EXPECT_TRUE(news->tasks[0].finished()) << "one level was all that it took";
    EXPECT_EQ(pass::task(1).done, 19) << "the last card is still to be played";
    EXPECT_EQ(pass::tier(), 2); // 10 + 30 points: 20 for a tier, and 20 more
    EXPECT_EQ(pass::stretch().from, 20);
}

TEST_F(AdventurePassTest, BothLapsPayEachRewardOnce) {
    EXPECT_FALSE(pass::take(Line::free, 1)) << "not reached";
    EXPECT_FALSE(pass::take(Line::vip, 0)) << "not bought";
    for (const int lap : {1, 2}) {
        SCOPED_TRACE(lap);
        store({.lap = lap, .tier = 10, .boxes = 0});
        EXPECT_EQ(pass::waiting(), 10);
        const int coins = CoinsService::count(), jokers = ItemService::AlgorithmCount(item::joker);
        EXPECT_EQ(pass::take(Line::free, 0)->count, 1000 * lap);
        EXPECT_FALSE(pass::take(Line::free, 0));
        EXPECT_EQ(pass::takeAll().size(), 9u);
        EXPECT_EQ(CoinsService::count() - coins, 4000 * lap);
        adventurePass.sales[0].paid({84 + lap});
        EXPECT_EQ(pass::waiting(), 10);
        EXPECT_EQ(pass::takeAll().size(), 10u);
        EXPECT_EQ(CoinsService::count() - coins, 24'000 * lap);
        EXPECT_EQ(ItemService::AlgorithmCount(item::joker) - jokers, lap == 1 ? 1 : 3);
    }
    EXPECT_TRUE(pass::secondLap());
    EXPECT_EQ(pass::waiting(), 0) << "the second lap stays as it is";
}

TEST_F(AdventurePassTest, TheLastRewardBeginsTheSecondLap) {
    store({.tier = 10, .vip = 1, .points = 60});
    pass::takeAll();
    EXPECT_TRUE(pass::secondLap());
    EXPECT_FALSE(pass::isVip()) << "it has to be bought again";
    EXPECT_EQ(pass::tier(), 1);
    EXPECT_EQ(pass::stretch().from, 0);
    EXPECT_EQ(pass::waiting(), 1);
    EXPECT_EQ(pass::reward(Line::vip, 0).count, 10'000);
}

TEST_F(AdventurePassTest, BoxesAreForVips) {
    store({.lap = 2, .tier = 12, .boxes = 2, .taken = 1});
    EXPECT_FALSE(pass::openBox());
    EXPECT_TRUE(pass::takeAll().empty());
    adventurePass.sales[0].paid({86});
    EXPECT_EQ(pass::waiting(), 2);
    EXPECT_TRUE(pass::openBox());
    EXPECT_TRUE(pass::openBox());
    EXPECT_FALSE(pass::openBox());
}

TEST_F(AdventurePassTest, AllBeginsAnewEveryTenHours) {
    store({.lap = 2, .tier = 4, .vip = 1, .done = {1, 5, 20}});
    now += 35'999;
    pass::refresh();
    EXPECT_EQ(pass::tier(), 4);
    EXPECT_EQ(pass::secondsToRefresh(), 1);
    now += 1;
    pass::refresh();
    EXPECT_EQ(pass::tier(), 1);
    EXPECT_FALSE(pass::secondLap() || pass::isVip());
    EXPECT_FALSE(pass::handIn()) << "the new tasks have nothing of the old ones";
    std::set<PassTask> kinds;
    for (int place = 0; place < pass::tasks; place++) kinds.insert(pass::task(place).kind);
    EXPECT_EQ(kinds.size(), 3u);

    now += 36'000;
    adventurePass.sales[0].paid({85});
    pass::refresh();
    EXPECT_TRUE(pass::isVip()) << "paid before anybody has looked: for the new ten hours";
}

TEST_F(AdventurePassTest, WhatWasReachedIsPaidBeforeAllBeginsAnew) {
    const std::function<void()> ends[] = {[&] {
                                              now += 36'000;
                                              pass::refresh();
                                          },
                                          [&] { ActivitiesManager::begin(adventurePass.run); }};
    for (const auto& end : ends) {
        store({.tier = 8, .vip = 1, .points = 150, .done = {1, 0, 0}}); // 10 points more
        const int coins = CoinsService::count(), undos = ItemService::AlgorithmCount(item::undo);
        end();
        EXPECT_EQ(CoinsService::count() - coins, 12'000);
        EXPECT_EQ(ItemService::AlgorithmCount(item::undo) - undos, 2);
        EXPECT_EQ(pass::waiting(), 1);
        EXPECT_FALSE(takeWhatCame().goods.empty());

        const auto come = [&](const Record& when) {
            store(when);
            const size_t before = allThatCame().size();
            end();
            return allThatCame().size() - before;
        };
        EXPECT_EQ(come({.tier = 2}), 2u) << "to who has only begun, and has paid for nothing";
        EXPECT_EQ(come({.lap = 2, .tier = 12, .vip = 1, .boxes = 1, .taken = 1}), 1u) << "the box behind the last tier";
    }
}

TEST_F(AdventurePassTest, BothLapsThatWerePaidForOnTheLastDayAreOpenInTheNextRun) {
    ActivitiesManager::NecessaryEndTime(EActivitiesType::pass, DeferAllSecs() + 3600);
    store({.tier = 10});
    for (const int product : {85, 86}) {
        adventurePass.sales[0].paid({product});
        pass::takeAll();
    }
    now += EventRun::day;
    ActivitiesManager::begin(adventurePass.run);
    pass::refresh();
    EXPECT_TRUE(pass::isVip() && !pass::secondLap());
    store({.tier = 10, .vip = 1});
    pass::takeAll();
    EXPECT_TRUE(pass::isVip() && pass::secondLap());
}

// An offer that was left open sells what it shows.
TEST_F(AdventurePassTest, AnOrderHoldsItsLap) {
    store({.lap = 1, .tier = 3});
    const auto& sale = adventurePass.sales[0];
    const auto goods = sale.brings({86});
    sale.paid({86});
    EXPECT_EQ(goods.front().count, 40'000);
    EXPECT_FALSE(pass::isVip());
    EXPECT_TRUE(sale.brings({85}).empty());
    sale.paid({85});
    EXPECT_TRUE(pass::isVip());
}

TEST_F(AdventurePassTest, BeingAVipEndsWithTheEvent) {
    ActivitiesManager::NecessaryEndTime(EActivitiesType::pass, DeferAllSecs() + 7200);
    EXPECT_EQ(pass::secondsOfVip(), 7200);
}

// Whatever is stored, the pass goes on: from the first task to the last tier of the second lap.
TEST_F(AdventurePassTest, NoRecordIsADeadEnd) {
    for (int i = 0; i < 30; i++) {
        std::string text;
        for (int slot = 0; slot < 42; slot++)
            text += (slot ? "*" : "") +
                    std::to_string(chance::percent(50) ? chance::below(14) : chance::number() - 1'000'000'000);
        Store::get().set("adventure_pass_config", text);
        int levels = 0;
        for (; levels < 400 && !(pass::secondLap() && pass::tier() > pass::tiers); levels++) {
            WonLevel level;
            level.done.fill(40);
            adventurePass.won(level);
            pass::handIn();
            adventurePass.sales[0].paid({85});
            pass::takeAll();
        }
        ASSERT_LT(levels, 400) << text;
    }
}

} // namespace
