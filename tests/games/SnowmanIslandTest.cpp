#include "games/snow/SnowmanIsland.h"

#include <gmock/gmock.h>

#include "../shell/RunningEvent.h"
#include "Young/Random.h"
#include "engine/core/Stage.h"
#include "engine/store/Store.h"

using engine::Store;

namespace {

using Haul = std::vector<std::pair<int, int>>;
Haul pairs(const std::vector<Item>& goods) {
    Haul all;
    for (const Item& one : goods) all.emplace_back(one.item, one.count);
    return all;
}

struct SnowmanIslandTest : RunningEvent<snowmanIsland> {
    static void rideToTheEnd() {
        ASSERT_TRUE(snow::start());
        SnowRide ride(SnowRide::track(snow::ride()));
        ride.pass(SnowRide::lasts);
        snow::finish(ride);
    }
    /// The phone's shop reports what was ordered.
    static void handOver() {
        const auto& sale = snowmanIsland.sales.front();
        sale.paid(asOrdered(sale.products.front()));
    }
};

TEST_F(SnowmanIslandTest, TheFirstRideWithoutAFingerBringsTheMiddleLane) {
    SnowRide ride(SnowRide::track(1));
    ride.pass(SnowRide::lasts);
    EXPECT_TRUE(ride.isOver());
    EXPECT_EQ(
        pairs(ride.haul()),
        (Haul{{item::joker, 3}, {item::undo, 20}, {item::fiveCards, 3}, {item::fiveCards, 3}, {item::coins, 12'600}}));
}

// The finger acts thirty times a second.
TEST_F(SnowmanIslandTest, EveryPhonePlaysTheSameRide) {
    const auto track = SnowRide::track(3);
    const auto play = [&](int frames) {
        SnowRide ride(track);
        for (int frame = 0; !ride.isOver(); frame++) {
            if (frame % (frames / 30) == 0) ride.change((frame * 30 / frames) % 70 < 35 ? 1 : -1);
            ride.pass(1 / float(frames));
        }
        return pairs(ride.haul());
    };
    const Haul slow = play(30);
    EXPECT_EQ(slow.size(), 5u);
    for (const int frames : {60, 90, 120, 240}) EXPECT_EQ(play(frames), slow) << frames;
}

// Killed at any moment, a ride has cost nothing; at its end the haul is safe.
TEST_F(SnowmanIslandTest, TenThousandRidesEndWithFourBoosters) {
    for (int number = 1; number <= 10'000; number++) {
        snow::tickets.change(snow::price() - snow::tickets.get());
        const int before = snow::tickets.get();
        ASSERT_TRUE(snow::start());
        ASSERT_EQ(snow::tickets.get(), 0);
        SnowRide ride(SnowRide::track(snow::ride()));
        const float killed = float(chance::below(40)); // seconds
        for (float time = 0; !ride.isFull() && time < killed; time += 0.1f) {
            if (chance::percent(10)) ride.change(chance::below(2) ? 1 : -1);
            ride.pass(0.1f);
        }
        if (!ride.isFull()) {
            ASSERT_LT(killed, SnowRide::lasts) << "a booster has slipped through";
            snow::giveBack();
            ASSERT_EQ(snow::tickets.get(), before);
            ASSERT_FALSE(snow::isReady());
            continue;
        }
        snow::finish(ride);
        snow::giveBack();
        ASSERT_EQ(snow::tickets.get(), 0);
        ASSERT_EQ(pairs(snow::haul()), pairs(ride.haul()));
        ASSERT_EQ(snow::haul().size(), 5u);
        snow::next();
    }
}

TEST_F(SnowmanIslandTest, BetweenTwoLanesASwipeDoesNothing) {
    SnowRide ride(SnowRide::track(1));
    EXPECT_TRUE(ride.change(1));
    ride.pass(0.5f);
    EXPECT_FALSE(ride.change(-1)); // it is between two lanes
    ride.pass(0.2f);
    EXPECT_EQ(ride.lane(), 1);
    EXPECT_FALSE(ride.change(1));
    EXPECT_TRUE(ride.change(-1));
}

TEST_F(SnowmanIslandTest, TicketsAreWorthTheRidesThatComeNext) {
    const struct {
        int ride, tickets, plays, left, price;
    } cases[] = {{1, 29, 0, 29, 30}, {1, 30, 1, 0, 32}, {1, 100, 3, 4, 36}, {9, 38, 1, 0, 38}, {9, 80, 2, 4, 38}};
    for (const auto& one : cases) {
        Store::get().set("snowman_rider_config", "30*0*" + std::to_string(one.ride));
        const Plays worth = snow::worth(one.tickets);
        EXPECT_EQ(worth.plays, one.plays) << one.ride << ", " << one.tickets;
        EXPECT_EQ(worth.left, one.left) << one.ride << ", " << one.tickets;
        EXPECT_EQ(worth.price, one.price) << one.ride << ", " << one.tickets;
    }
}

TEST_F(SnowmanIslandTest, AHaulIsSoldAsItWasOrdered) {
    rideToTheEnd();
    const auto wanted = pairs(snow::haul());
    engine::Stage::get().frame(2); // a second tap wouldn't count
    snow::buy();
    EXPECT_EQ(pairs(asOrdered({snow::product}).goods), wanted);
    EXPECT_FALSE(snow::isBought());
    handOver();
    EXPECT_TRUE(snow::isBought());

    // The money comes when the player rides again.
    snow::next();
    snow::tickets.change(100);
    rideToTheEnd();
    engine::Stage::get().frame(2);
    snow::buy();
    const auto second = pairs(snow::haul());
    snow::next();
    rideToTheEnd();
    EXPECT_EQ(pairs(asOrdered({snow::product}).goods), second);
    handOver();
    EXPECT_FALSE(snow::isBought());
}

TEST_F(SnowmanIslandTest, ANewRunKeepsOnlyWhatWasLearned) {
    snow::setLesson(3);
    rideToTheEnd();
    snow::next();
    snow::tickets.change(100);
    ActivitiesManager::begin(snowmanIsland.run);
    EXPECT_EQ(snow::lesson(), 3);
    EXPECT_EQ(snow::ride(), 1);
    EXPECT_EQ(snow::tickets.get(), 30);
    EXPECT_FALSE(snow::isReady());
}

TEST_F(SnowmanIslandTest, ADamagedHaulIsNone) {
    Store::get().set("snowman_rider_config", std::string("-5*1*0*99*-7*3*4*5*1*2"));
    EXPECT_FALSE(snow::isReady());
    EXPECT_EQ(snow::tickets.get(), 0);
    snow::tickets.change(30);
    EXPECT_TRUE(snow::start());
}

} // namespace
