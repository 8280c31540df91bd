#include <gmock/gmock.h>

#include <set>

#include "MergeGame.h"
#include "Young/Clock.h"
#include "merge/rules/Album.h"
#include "merge/rules/BuildMap.h"
#include "merge/rules/BuildTrack.h"
#include "merge/rules/MergeChests.h"
#include "merge/rules/MergePass.h"
#include "merge/rules/Orders.h"
#include "merge/rules/Planes.h"
#include "merge/rules/Storage.h"
#include "player/CoinsService.h"

using namespace merge;
using engine::Store;

namespace {

/// What the player works for.
struct MergeGoalsTest : MergeGame {
    void SetUp() override {
        MergeGame::SetUp();
        lay({});
        Store::get().set("gold_count", 0);
    }
    static void have(const std::vector<MergeItemData>& items) {
        for (const MergeItemData& item : items) merge::lay(Thing::fresh(item));
    }
};

// ---- The album

TEST_F(MergeGoalsTest, TheAlbumPaysOnceForWhatWasMade) {
    EXPECT_EQ(album::take({chair, 3}).count, 0);
    album::discover({chair, 3});
    album::discover({chair, 4}); // pays nothing
    album::discover({chair, 5});
    EXPECT_EQ(album::waiting(), 2);
    EXPECT_EQ(album::take({chair, 3}).count, 500);
    EXPECT_EQ(album::take({chair, 3}).count, 0);
    EXPECT_EQ(CoinsService::count(), 500);
    album::take({chair, 5});
    EXPECT_EQ(chests::count(0), 4);
    EXPECT_EQ(album::waiting(), 0);
}

// ---- Orders

TEST_F(MergeGoalsTest, OrdersComeWithWhatThePlayerHasMade) {
    EXPECT_TRUE(orders.all().empty());
    struct Case {
        MergeItemData made;
        size_t orders;
        int stones; // kinds that the special one may pay with
    };
    for (const auto& [made, count, stones] :
         {Case{{sand, 7}, 3, 1}, {{vacation, 9}, 4, 2}, {{tasty, 13}, 5, 3}, {{vacation, 14}, 7, 3}}) {
        album::discover(made);
        for (int i = 0; i < 50; i++) {
            CoinsService::CompileCount(500);
            ASSERT_TRUE(orders.renew());
            const auto all = orders.all();
            ASSERT_EQ(all.size(), count);
            for (size_t at = 0; at < all.size(); at++) {
                EXPECT_GT(all[at].reward.count, 0);
                ASSERT_EQ(all[at].wants.size(), 2u);
                for (const MergeItemData& item : all[at].wants) EXPECT_EQ(known(item), item);
                if (at != 1) continue;
                EXPECT_GE(all[at].reward.item, item::wildBlue);
                EXPECT_LT(all[at].reward.item, item::wildBlue + stones);
            }
        }
    }
}

TEST_F(MergeGoalsTest, OrdersAskForAnythingThatWasMade) {
    const std::set<int> made{sand, chair, coconut, flower, food}; // the picture needs four of them itself
    for (const int type : made) album::discover({type, 7});
    std::set<int> asked;
    std::set<MergeItemData> small;
    for (int i = 0; i < 400; i++) {
        CoinsService::CompileCount(500);
        orders.renew();
        asked.insert(orders.all()[0].wants[0].type);
        small.insert(orders.all()[0].wants[1]);
    }
    EXPECT_EQ(asked, made);
    EXPECT_EQ(small.size(), 8u * 5);
}

TEST_F(MergeGoalsTest, AnOrderTakesItsThingsAndPaysAsOftenAsTheyAreThere) {
    album::discover({sand, 7});
    const Order order = orders.all()[1]; // pays with stones
    EXPECT_FALSE(orders.deliver(order));
    have(order.wants);
    have(order.wants);
    have({{tasty, 9}});
    EXPECT_TRUE(orders.hasReady());
    EXPECT_TRUE(orders.deliver(order));
    EXPECT_TRUE(orders.deliver(order));
    EXPECT_FALSE(orders.deliver(order));
    EXPECT_EQ(int(waiting().size()), 2 * order.reward.count);
    EXPECT_EQ(freeCells(), 58);
}

TEST_F(MergeGoalsTest, WhatLiesInTheStorageIsNotDelivered) {
    album::discover({sand, 7});
    const Order order = orders.all()[0];
    have(order.wants);
    storage::putIn(0);
    EXPECT_FALSE(orders.deliver(order));
    EXPECT_EQ(storage::used(), 1);
}

TEST_F(MergeGoalsTest, OrdersChangeEveryFourHoursAndAGoneOnePaysNothing) {
    album::discover({vacation, 14});
    EXPECT_EQ(orders.secondsLeft(), 4 * 3600);
    const auto before = orders.all();
    now += 4 * 3600 - 1;
    EXPECT_EQ(orders.all(), before);
    now += 1;
    EXPECT_NE(orders.all(), before);
    EXPECT_EQ(orders.secondsLeft(), 4 * 3600);
    have(before[0].wants);
    EXPECT_FALSE(orders.deliver(before[0]));
    EXPECT_FALSE(orders.renew()); // without coins

    Store::get().set("merge_order_end", DeferAllSecs() + 86'400); // they never last so long
    const auto now_ = orders.all();
    EXPECT_EQ(orders.secondsLeft(), 4 * 3600);
    EXPECT_EQ(orders.all(), now_);
}

TEST_F(MergeGoalsTest, ATownsOrderMakesRoomForAnother) {
    MergeConfig::setSeason(1);
    lay({});
    const auto before = townOrders.all();
    ASSERT_EQ(before.size(), 4u);
    have(before[2].wants);
    EXPECT_TRUE(townOrders.deliver(before[2]));
    const auto after = townOrders.all();
    EXPECT_EQ(after.size(), 4u);
    EXPECT_EQ(after[1], before[0]);
    EXPECT_FALSE(townOrders.deliver(before[2]));
}

// ---- The build track

TEST_F(MergeGoalsTest, FivePicturesAreBuiltPieceByPieceAndPayOnce) {
    const std::vector sizes{13, 15, 20, 23, 29}, coins{30'000, 50'000, 100'000, 200'000, 1'000'000},
        chains{8, 10, 12, 14, 14};
    for (int picture = 0; picture < track::pictures; picture++) {
        const auto things = track::things(picture);
        ASSERT_EQ(int(things.size()), sizes[size_t(picture)]);
        EXPECT_EQ(int(openChains().size()), chains[size_t(picture)]);
        Store::get().set("gold_count", 0);
        for (int i = 0; i < int(things.size()); i++) {
            EXPECT_EQ(known(things[size_t(i)]), things[size_t(i)]);
            EXPECT_TRUE(std::ranges::count(openChains(), things[size_t(i)].type));
            EXPECT_FALSE(track::build(i).done); // without the thing
            EXPECT_TRUE(track::wants(things[size_t(i)]));
            have({things[size_t(i)]});
            if (i % 2) storage::putIn(0);
            EXPECT_THAT(track::ready(), testing::ElementsAre(i));
            const auto built = track::build(i);
            EXPECT_TRUE(built.done);
            EXPECT_EQ(built.coins, i + 1 == int(things.size()) ? coins[size_t(picture)] : 0);
        }
        EXPECT_EQ(CoinsService::count(), coins[size_t(picture)]);
        EXPECT_EQ(track::built(picture), int(things.size()));
    }
    EXPECT_EQ(track::index(), 4);
    EXPECT_EQ(freeCells(), 59);
    EXPECT_EQ(storage::used(), 0);
}

// ---- The town

TEST_F(MergeGoalsTest, ATownIsBuiltQuarterByQuarter) {
    MergeConfig::setSeason(1);
    const std::vector pieces{11, 15, 18, 21, 20}, greater{5, 7, 7, 10, 0};
    int done = 0;
    for (int phase = 0; phase < map::phases; phase++) {
        ASSERT_EQ(map::size(phase), pieces[size_t(phase)]);
        ASSERT_EQ(int(map::pieces(phase).size()), pieces[size_t(phase)] + greater[size_t(phase)]);
        for (int piece = 0; piece < int(map::pieces(phase).size()); piece++) {
            SCOPED_TRACE(map::pieces(phase)[size_t(piece)].code);
            if (phase < 4) EXPECT_FALSE(map::isOffered(phase + 1, 0) && piece < map::size(phase));
            if (piece + 4 < map::size(phase)) EXPECT_FALSE(map::isOffered(phase, piece + 4));
            ASSERT_TRUE(map::isOffered(phase, piece));
            EXPECT_FALSE(map::build(phase, piece).done);
            lay({});
            for (const auto& [item, count] : map::pieces(phase)[size_t(piece)].needs) {
                EXPECT_TRUE(track::wants(item)); // marked on the board
                have(std::vector(size_t(count), item));
            }
            EXPECT_THAT(map::ready(), testing::Contains(map::pieces(phase)[size_t(piece)].needs[0].item));
            const auto built = map::build(phase, piece);
            EXPECT_TRUE(built.done);
            EXPECT_EQ(built.coins, piece + 1 == map::size(phase) ? map::reward(phase) : 0);
            EXPECT_EQ(freeCells(), 59);
            done++;
        }
    }
    EXPECT_EQ(map::phase(), 4);
    EXPECT_EQ(CoinsService::count(), 3'130'000);
    EXPECT_EQ(chests::count(3), 2);
    EXPECT_EQ(pass::drops(), 20 * done);
}

TEST_F(MergeGoalsTest, PlanesComeEveryFourHoursAndLeadToRewards) {
    MergeConfig::setSeason(1);
    Store::get().set("merge_build_finishedv2", std::string("0*1*0*0*0*0*0*0*0*0*0*1"));
    EXPECT_EQ(planes::take(0, 1), 0);
    EXPECT_EQ(planes::take(0, 11), 100);
    EXPECT_EQ(planes::take(0, 11), 0);
    now += 4 * 3600;
    EXPECT_EQ(planes::take(0, 11), 10);
    EXPECT_EQ(planes::takeReward().item, item::mergeChest); // for 80
    EXPECT_FALSE(planes::canTakeReward());                  // for 120
    EXPECT_EQ(planes::takeReward().count, 0);
    EXPECT_EQ(chests::count(0), 4);
    EXPECT_EQ(planes::stop(28).planes, 12'000);
    for (const int late : {29, 37}) EXPECT_EQ(planes::stop(late).reward.count, planes::stop(21).reward.count);
    EXPECT_EQ(planes::stop(30).planes, 13'000);
}

TEST_F(MergeGoalsTest, ThePassPaysVipsForAllTiersAlsoLater) {
    EXPECT_EQ(pass::waiting(), 0);
    pass::addDrops(10);
    EXPECT_EQ(pass::waiting(), 1);
    pass::take();
    EXPECT_EQ(chests::count(0), 5);
    EXPECT_TRUE(pass::take().empty());
    pass::addDrops(440);
    EXPECT_EQ(pass::reached(), pass::tiers);
    pass::setVip();
    EXPECT_EQ(pass::waiting(), 12 + 25);
    pass::take();
    EXPECT_EQ(pass::waiting(), 0);
    EXPECT_EQ(CoinsService::count(), 6 * 13'000);
    EXPECT_EQ(chests::count(2), 2);
}

} // namespace
