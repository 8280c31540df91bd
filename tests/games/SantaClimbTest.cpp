#include "games/santa/Santa.h"

#include <gmock/gmock.h>

#include "../shell/RunningEvent.h"
#include "Young/Clock.h"
#include "engine/store/Store.h"
#include "games/santa/Climb.h"
#include "player/ItemService.h"

using engine::Store;
using namespace santa;

namespace {

// ---- The climb itself

TEST(ClimbTest, AJumpLandsWhenItComesInTime) {
    const struct {
        float before; // seconds before the present arrives at the tower's edge
        bool lands;
    } cases[] = {{0.85f, false}, {0.7f, true}, {0.4f, true}, {0.08f, true}, {0.02f, false}, {-1, false}};
    for (const auto& each : cases) {
        Climb climb;
        constexpr float arrives = 1.512f;
        for (float time = 0; time < 2.2f; time += Climb::step) {
            if (each.before >= 0 && time >= arrives - each.before && !climb.climbed()) climb.jump();
            climb.pass(Climb::step);
            if (climb.state() == Climb::fallen) break;
        }
        EXPECT_EQ(climb.climbed(), each.lands) << each.before;
        EXPECT_EQ(climb.state() == Climb::fallen, !each.lands) << each.before;
    }
}

TEST(ClimbTest, NobodyJumpsInMidAir) {
    Climb climb;
    ASSERT_TRUE(climb.jump());
    float highest = 0;
    while (climb.state() == Climb::jumps) {
        EXPECT_FALSE(climb.jump());
        climb.pass(Climb::step);
        highest = std::max(highest, climb.height());
    }
    EXPECT_NEAR(highest, 208, 2);
    EXPECT_TRUE(climb.jump());
}

TEST(ClimbTest, EveryPhonePlaysTheSameClimb) {
    // A tap comes with a frame; these are thirty a second.
    std::vector<bool> taps;
    Climb leads;
    while (leads.state() != Climb::fallen) {
        taps.push_back(leads.calls() && leads.climbed() < 12);
        if (taps.back()) leads.jump();
        leads.pass(1 / 30.f);
    }
    EXPECT_EQ(leads.climbed(), 12);
    for (const int frames : {60, 120, 240}) {
        Climb climb;
        for (size_t frame = 0; frame < taps.size() * size_t(frames) / 30; frame++) {
            if (frame % size_t(frames / 30) == 0 && taps[frame * 30 / size_t(frames)]) climb.jump();
            climb.pass(1 / float(frames));
        }
        EXPECT_EQ(climb.climbed(), leads.climbed()) << frames;
        EXPECT_EQ(climb.caughtAt(), leads.caughtAt()) << frames;
        EXPECT_EQ(climb.state(), leads.state()) << frames;
    }
}

// ---- The tower, and Santa's pack

using SantaClimbTest = RunningEvent<santaClimb>;

/// Climbs with a finger that errs, until the panda falls, is at the top, or the game is killed.
bool climbOnce(int killedAfter, SantaClimbTest::Purse& books, int& steps) {
    Climb climb;
    for (int frame = 0, told = 0; climb.state() != Climb::fallen; frame++) {
        if (frame == killedAfter) return false;
        if (climb.calls() && !chance::percent(9)) climb.jump();
        climb.pass(1 / 60.f);
        if (told == climb.climbed()) continue;
        told++;
        steps++;
        books[item::coins] += land().coins;
        if (atTop()) return true;
    }
    return true;
}

TEST_F(SantaClimbTest, TenThousandClimbsAreInTheBooksWheneverTheyAreKilled) {
    auto books = purse();
    int tops = 0, killed = 0;
    for (int climbs = 0; climbs < 10'000; climbs++) {
        if (atTop()) {
            ASSERT_FALSE(start());
            startAgain();
            ASSERT_EQ(step(), 0);
            tops++;
        }
        if (!santa::tickets.get()) {
            ASSERT_FALSE(start());
            santa::tickets.change(50);
        }
        const int tickets = santa::tickets.get(), gifts = reached(), coins = books[item::coins];
        int steps = step();
        ASSERT_TRUE(start());
        ASSERT_EQ(santa::tickets.get(), tickets - 1);
        const bool ended = climbOnce(chance::below(6000), books, steps);
        ASSERT_EQ(step(), steps) << "whatever ended it";
        ASSERT_EQ(purse(), books);
        killed += !ended;
        if (!ended) continue;

        const auto won = endClimb();
        ASSERT_EQ(won.gift, reached() > gifts);
        int shown = 0; // coins, which have been paid already
        for (const Item& each : won.goods) (each.item == item::coins ? shown : books[each.item]) += each.count;
        ASSERT_EQ(shown, books[item::coins] - coins);
        ASSERT_EQ(purse(), books);
        ASSERT_FALSE(won.gift && won.goods.empty());
        if (atTop()) ASSERT_NE(won.goods.back().item, item::coins) << "the last gift is more than what lay on the way";
        ASSERT_TRUE(endClimb().goods.empty()) << "it ends once";
    }
    EXPECT_GT(books[item::coins], 1'000'000) << "now and then a present holds some";
    EXPECT_GT(tops, 1000);
    EXPECT_GT(killed, 1000);
}

TEST_F(SantaClimbTest, ThePackIsPaidAsOrderedAndTheThirdOneClosesTheDoor) {
    const auto& sale = santaClimb.sales.front();
    auto books = purse();
    for (int each = 0; each < 10; each++) land();
    books = purse();
    for (int sold = 1; sold <= packs; sold++) {
        EXPECT_EQ(bought(), sold - 1);
        EXPECT_EQ(doorLeft(), 0);
        EXPECT_EQ(step(), 10);
        sale.paid({pack, inPack(1), 1});
    }
    books[item::joker] += 2;
    EXPECT_EQ(purse(), books);
    EXPECT_EQ(bought(), 0);
    EXPECT_EQ(step(), 0);
    EXPECT_EQ(reached(), 0);
    EXPECT_EQ(doorLeft(), 36'000);
    Store::get().set("jollySanta_door_run_endtime", DeferAllSecs() + 36'001); // longer than it ever does
    EXPECT_EQ(doorLeft(), 0);
}

TEST_F(SantaClimbTest, WhateverIsStoredMakesATower) {
    const struct {
        const char* stored;
        int tickets, step, gifts;
    } cases[] = {{"5*1", 5, 0, 0},
                 {"5*1*0*1*0*0*0*0", 5, 6, 1}, // the gift was stored before its step
                 {"5*1*0*0*0*14*0*0", 5, 14, 2},
                 {"-3*99*99*99*99*99*-1*-1", 0, 30, 4}};
    for (const auto& each : cases) {
        Store::get().set("jolly_santa_config", std::string(each.stored));
        EXPECT_EQ(santa::tickets.get(), each.tickets) << each.stored;
        EXPECT_EQ(step(), each.step) << each.stored;
        EXPECT_EQ(reached(), each.gifts) << each.stored;
        EXPECT_EQ(inPack(reached()).size(), size_t(each.gifts) + 3) << each.stored;
    }
}

} // namespace
