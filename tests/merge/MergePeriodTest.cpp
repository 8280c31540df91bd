#include <map>

#include "MergeGame.h"
#include "Young/Clock.h"
#include "events/board/DiceTickets.h"
#include "merge/Merge.h"
#include "merge/rules/Album.h"
#include "merge/rules/BuildTrack.h"
#include "merge/rules/Market.h"
#include "merge/rules/MergeChests.h"
#include "merge/rules/MergePass.h"
#include "merge/rules/Storage.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/Rewards.h"
#include "shell/VideoRequest.h"

using namespace merge;
using engine::Store;

namespace {

using MergePeriodTest = MergeGame;

TEST_F(MergePeriodTest, APeriodLastsSixtyDaysAndRestsForOne) {
    constexpr int day = MergeConfig::day;
    EXPECT_EQ(MergeConfig::secondsLeft(), 60 * day);
    now += 60 * day - 1;
    EXPECT_EQ(MergeConfig::secondsLeft(), 1);
    now += 1;
    EXPECT_EQ(MergeConfig::secondsLeft(), -1);
    now += day - 1;
    EXPECT_EQ(MergeConfig::secondsLeft(), -1);
    now += 1;
    EXPECT_EQ(MergeConfig::secondsLeft(), 60 * day);
    Store::get().set("card_level", 22);
    EXPECT_EQ(MergeConfig::secondsLeft(), -1);
}

TEST_F(MergePeriodTest, WhatIsWonWhileItIsClosedWaits) {
    now += 60 * MergeConfig::day;
    credit({item::mergeChest, 3});
    EXPECT_EQ(ItemService::AlgorithmCount(item::mergeChest), 5);
    now += MergeConfig::day;
    credit({item::mergeChest, 1}); // nobody has asked for the time
    EXPECT_EQ(chests::count(0), 2 + 3 + 1);
}

TEST_F(MergePeriodTest, AndWhatIsBoughtThenComesOnce) {
    constexpr int kind = 1;
    credit({item::secondMergeChest, 3});
    now += 60 * MergeConfig::day;
    credit({item::secondMergeChest, 2});
    const Product pack{23, {{item::secondMergeChest, 1}}};
    if (!features::keptForNextRun(pack.goods[0])) ItemService::CompileCount(pack.goods[0].item, 1);
    EXPECT_EQ(chests::count(kind), 3 + 2 + 1);
    now += MergeConfig::day;
    EXPECT_GT(MergeConfig::secondsLeft(), 0);
    EXPECT_EQ(chests::count(kind), 2 + 1);
}

// Once: a period in which nobody has played brings nothing.
TEST_F(MergePeriodTest, WhatCouldBeTakenIsThePlayersWhenThePeriodIsOver) {
    chests::exchange(); // has been there
    lay({{sand, 5}, {coinHeap, 3}, {food, 4}});
    album::discover({chair, 7});
    storage::putIn(2);
    const int before = CoinsService::count();
    now += 61 * MergeConfig::day;
    EXPECT_GT(MergeConfig::secondsLeft(), 0);
    const int brought = album::reward({chair, 7}).count + coinsIn(3) + sellPrice(4);
    EXPECT_EQ(CoinsService::count(), before + brought) << "the picture takes the first thing";
    now += 61 * MergeConfig::day; // nobody has been there
    EXPECT_GT(MergeConfig::secondsLeft(), 0);
    EXPECT_EQ(CoinsService::count(), before + brought);
}

TEST_F(MergePeriodTest, WhatWaitsIsUsedUpAlsoWhenTheClockIsPutBack) {
    lay({});
    now += 60 * MergeConfig::day;
    credit({item::secondMergeChest, 1});
    now -= MergeConfig::day;
    EXPECT_EQ(chests::open(1).size(), 7u);
    EXPECT_TRUE(chests::open(1).empty());
}

TEST_F(MergePeriodTest, CountsBeyondAllReasonAreTakenAsManyAsFit) {
    constexpr int most = 2'147'483'647;
    credit({item::wildBlue, most});
    EXPECT_EQ(waiting().size(), 1000u);
    now += 60 * MergeConfig::day;
    for (const GameItem chest : {item::mergeChest, item::secondMergeChest}) credit({chest, most});
    Store::get().set("merge_chest_count0", most);
    Store::get().set("merge_ticket", most);
    EXPECT_GT(mergeBoard.tickets.plays(), 1'000'000);
    EXPECT_GT(diceTickets.worth(most, most).plays, 1'000'000);
}

TEST_F(MergePeriodTest, ANewPeriodKeepsTicketsAndWhatWasBoughtOnly) {
    constexpr int begins = 2;
    storage::buy();
    EXPECT_TRUE(market::buyChest());
    chests::add(1, 0);
    storage::putIn(16);
    chests::addTickets(14);
    chests::add(5, 2);
    MergeConfig::addRubies(30);
    pass::setVip();
    await({treasure, 3});
    album::discover({chair, 6});
    lay({{sand, 5}});
    track::build(0);
    now += 61 * MergeConfig::day;
    MergeConfig::secondsLeft();
    EXPECT_EQ(storage::places(), 4);
    EXPECT_EQ(storage::used(), 0);
    EXPECT_EQ(chests::tickets(), 14);
    EXPECT_EQ(chests::count(0), begins + 1);
    EXPECT_EQ(chests::count(2), 0);
    EXPECT_EQ(MergeConfig::rubies(), 0);
    EXPECT_FALSE(pass::isVip());
    EXPECT_FALSE(album::isKnown({chair, 6}));
    EXPECT_EQ(track::built(0), 0);
    EXPECT_EQ(waiting().size(), 1u); // what was paid and hasn't come to the board yet
    EXPECT_EQ(freeCells(), 28);
}

// No period lasts so long, but a damaged store may say so.
TEST_F(MergePeriodTest, AnEndFarAheadCostsNothing) {
    const auto before = board();
    Store::get().set("merge_endtime", DeferAllSecs() + 300.0 * MergeConfig::day);
    EXPECT_EQ(MergeConfig::secondsLeft(), 60 * MergeConfig::day);
    EXPECT_EQ(board(), before);
}

TEST_F(MergePeriodTest, ChestsHoldWhatTheirKindPromises) {
    struct Case {
        int kind, things, level;
    };
    for (const auto& [kind, things, level] : {Case{0, 6, 3}, {1, 7, 7}, {2, 6, 9}}) {
        for (int i = 0; i < 20; i++) {
            lay({});
            chests::add(1, kind);
            const auto found = chests::open(kind);
            ASSERT_EQ(int(found.size()), things);
            for (const auto& [item, cell] : found) {
                EXPECT_LE(item.level, level);
                EXPECT_TRUE(std::ranges::count(openChains(), item.type));
                EXPECT_EQ(at(cell).item, item);
            }
        }
    }
    EXPECT_EQ(chests::count(1), 0);
    EXPECT_TRUE(chests::open(1).empty());
}

// Whatever the picture needs.
TEST_F(MergePeriodTest, AllKindsAndLevelsOfAChestAreEquallyLikely) {
    constexpr int many = 400, kindsOpen = 8, levels = 3;
    std::map<int, int> kinds, heights;
    for (int i = 0; i < many; i++) {
        lay({});
        chests::add(1, 0);
        for (const auto& [item, cell] : chests::open(0)) kinds[item.type]++, heights[item.level]++;
    }
    const auto isFair = [](const std::map<int, int>& found, int sorts) {
        const int share = 6 * many / sorts;
        return int(found.size()) == sorts &&
               std::ranges::all_of(found, [&](const auto& each) { return std::abs(each.second - share) < share / 4; });
    };
    EXPECT_TRUE(isFair(kinds, kindsOpen));
    EXPECT_TRUE(isFair(heights, levels));
}

TEST_F(MergePeriodTest, AChestThatHasNoRoomStaysClosed) {
    lay({});
    chests::add(1, 1);
    while (freeCells() > 6) merge::lay(Thing::fresh({sand, 1}));
    EXPECT_TRUE(chests::open(1).empty());
    EXPECT_EQ(chests::count(1), 1);
    lift(0);
    EXPECT_EQ(chests::open(1).size(), 7u);
}

TEST_F(MergePeriodTest, FifteenTicketsAreAChest) {
    mergeBoard.tickets.add(29);
    EXPECT_EQ(mergeBoard.tickets.plays(), 3);
    EXPECT_EQ(chests::exchange(), 1);
    EXPECT_EQ(chests::exchange(), 0);
    EXPECT_EQ(chests::tickets(), 14);
    EXPECT_EQ(chests::count(0), 3);
}

TEST_F(MergePeriodTest, WhoWasAwayForDaysIsWelcomedWithTwoChests) {
    for (const auto& [days, chests] : {std::pair{10, 0}, {2, 0}, {3, 2}, {0, 0}}) {
        now += days * MergeConfig::day;
        EXPECT_EQ(chests::exchange(), chests) << days;
    }
    EXPECT_EQ(chests::count(0), 4);
}

TEST_F(MergePeriodTest, WhoHasNoChestMayWatchTenVideosADay) {
    const auto scene = engine::create<engine::Node>();
    const auto watcher = engine::create<VideoRequest>();
    scene->add(watcher);
    VideoRequest::isReady = true;
    chests::add(-2, 0);
    EXPECT_FALSE(chests::canWatch()); // not at once
    for (int i = 0; i < chests::videosADay; i++) {
        now += 21;
        ASSERT_TRUE(chests::canWatch()) << i;
        chests::watch();
        VideoRequest::report();
        Store::get().commit();
        scene->setRunning(true);
        watcher->step(0.1f);
        EXPECT_EQ(chests::count(0), 1);
        EXPECT_FALSE(chests::canWatch());
        chests::add(-1, 0);
    }
    now += 21;
    EXPECT_FALSE(chests::canWatch());
    now += MergeConfig::day;
    EXPECT_TRUE(chests::canWatch());
    VideoRequest::isReady = false;
}

TEST_F(MergePeriodTest, OtherPartsOfTheGamePayThingsForTheBoard) {
    const std::pair<GameItem, MergeItemData> things[] = {{item::wildGreen, {greenStone, 4}},
                                                         {item::fourthPiggy, {coinPig, 4}},
                                                         {item::secondMixedBag, {backpack, 2}},
                                                         {item::thirdWildChest, {gemChest, 3}}};
    for (const auto& [reward, thing] : things) {
        credit({reward, 2});
        EXPECT_EQ(waiting(), std::vector(2, thing));
        letIn();
        EXPECT_EQ(count(thing), 2);
    }
    credit({item::thirdMergeChest, 3});
    credit({item::ruby, 12});
    EXPECT_EQ(chests::count(2), 3);
    EXPECT_EQ(ItemService::AlgorithmCount(item::ruby), 12);
}

TEST_F(MergePeriodTest, StoragePlacesBecomeDearerAndEndAtAHundred) {
    const std::pair<int, int> prices[] = {{3, 100},        {17, 500'000},    {18, 1'000'000}, {24, 5'000'000},
                                          {25, 2'000'000}, {99, 36'000'000}, {100, 0}};
    for (const auto& [places, coins] : prices) {
        Store::get().set("merge_storage_count", places);
        EXPECT_EQ(storage::price(), coins) << places;
    }
    CoinsService::CompileCount(1'000'000'000);
    const int coins = CoinsService::count();
    EXPECT_FALSE(storage::buy());
    EXPECT_EQ(CoinsService::count(), coins);
}

TEST_F(MergePeriodTest, AFullStorageTakesNothing) {
    for (const int cell : {16, 17, 0}) merge::lay(lift(cell));
    lay({{sand, 1}, {sand, 2}, {sand, 3}, {sand, 4}});
    for (const int cell : {0, 1, 2}) EXPECT_TRUE(storage::putIn(cell));
    EXPECT_FALSE(storage::putIn(3));
    EXPECT_EQ(at(3).item, (MergeItemData{sand, 4}));
    while (freeCells()) merge::lay(Thing::fresh({chair, 1}));
    EXPECT_EQ(storage::takeOut(1), nowhere);
    EXPECT_EQ(storage::used(), 3);
    lift(20);
    EXPECT_EQ(storage::takeOut(1), 20);
    EXPECT_EQ(at(20).item, (MergeItemData{sand, 2}));
    EXPECT_EQ(storage::used(), 2);
}

TEST_F(MergePeriodTest, TheMarketSellsWhileItHasAnything) {
    auto offers = market::offers();
    EXPECT_TRUE(market::buy(0)); // the free pig
    EXPECT_FALSE(market::buy(0));
    EXPECT_EQ(waiting(), std::vector({MergeItemData{coinPig, 1}}));
    EXPECT_FALSE(market::buy(4)); // without rubies
    MergeConfig::addRubies(1000);
    EXPECT_TRUE(market::buy(4));
    EXPECT_EQ(MergeConfig::rubies(), 1000 - offers[4].price());
    EXPECT_LT(offers[4].price(), 127);

    const int left = market::secondsLeft();
    EXPECT_EQ((left + getGlobe() * 3600 + SteepMinute() * 60 + getSec()) % (6 * 3600), 0);
    now += left - 1;
    EXPECT_EQ(market::secondsLeft(), 1);
    EXPECT_FALSE(market::buy(0));
    now += 1;
    EXPECT_EQ(market::secondsLeft(), 6 * 3600);
    EXPECT_TRUE(market::buy(0));
}

TEST_F(MergePeriodTest, TheDaysOfferComesEveryOtherDay) {
    constexpr int day = MergeConfig::day;
    EXPECT_EQ(market::offerSecondsLeft(), day);
    now += day;
    EXPECT_EQ(market::offerSecondsLeft(), 0);
    now += day - 1;
    EXPECT_EQ(market::offerSecondsLeft(), 0);
    now += 1;
    EXPECT_EQ(market::offerSecondsLeft(), day);
}

} // namespace
