/*
 * Lets bodies fall, bounce and be pushed in a world with a gravity of 1000 downwards, and compares
 * the outcome with school formulas. The helpers add a body and then its shape, and the tests move
 * the world on in steps of World::step, reading places and knocks in between.
 */
#include "engine/physics/World.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

constexpr float radius = 16;

struct WorldTest : testing::Test {
    int table() {
        // The box lies around its body's middle, so the surface is at height 10 and a ball at rest
        // on it has its middle at 10 + 16 = 26.
        const int made = world.add(World::stays, {0, 0});
        world.addBox(made, {400, 20}, {});
        return made;
    }
    int drop(Point from, const World::Stuff& stuff = {}) {
        const int made = world.add(World::falls, from);
        world.addCircle(made, radius, stuff);
        return made;
    }
    void pass(Seconds time) {
        // Rounded, because a quotient just below a whole number would otherwise lose a step.
        for (int steps = int(std::lround(time / World::step)); steps > 0; steps--) world.moveOn();
    }
    World world{{0, -1000}};
};

TEST_F(WorldTest, WhatFallsTellsWhatItMeetsAndComesToRestOnIt) {
    const int top = table(), ball = drop({0, 200});
    pass(0.3f);
    EXPECT_NEAR(world.at(ball).place.y, 200 - 1000 * 0.3f * 0.3f / 2, 2);
    float hardest = 0;
    for (int i = 0; i < 240; i++) {
        world.moveOn();
        for (const auto& [first, second, speed] : world.knocks()) {
            // The sum is the same whichever of the two bodies is named first.
            EXPECT_EQ(first + second, top + ball);
            hardest = std::max(hardest, speed);
        }
    }
    // A fall of 174 from rest ends at the root of 2 * 1000 * 174, about 590.
    EXPECT_NEAR(hardest, std::sqrt(2 * 1000 * (200 - 10 - radius)), 15);
    EXPECT_NEAR(world.at(ball).place.y, 10 + radius, 1);
}

TEST_F(WorldTest, TheLivelierOneBounces) {
    table();
    const int dull = drop({-100, 200}), lively = drop({100, 200}, {.bounce = 0.8f});
    float higher = 0;
    pass(0.7f);
    for (int i = 0; i < 60; i++) {
        world.moveOn();
        EXPECT_LT(world.at(dull).place.y, 10 + radius + 2);
        higher = std::max(higher, world.at(lively).place.y);
    }
    // Speed after the bounce is 0.8 of that before, and height goes with its square: 26 + 174 *
    // 0.64 is about 137.
    EXPECT_NEAR(higher, 10 + radius + (200 - 10 - radius) * 0.64f, 10);
}

TEST_F(WorldTest, WhatIsLedGoesItsWayAndPushesOthersAside) {
    table();
    const int ball = drop({0, 10 + radius}), broom = world.add(World::led, {-100, 30});
    constexpr Point corners[] = {{-10, -15}, {10, -15}, {10, 15}, {-10, 15}};
    world.addShape(broom, corners, {});
    for (float x = -100; x <= 60; x += 1) {
        world.lead(broom, {x, 30}, x + 100);
        world.moveOn();
        ASSERT_NEAR(world.at(broom).place.x, x, 0.1f);
        ASSERT_NEAR(world.at(broom).turn, x + 100, 0.5f);
        // Leading it to where it already is must not disturb the next step.
        if (x > -60) world.lead(broom, {x, 30}, x + 100);
    }
    EXPECT_GT(world.at(ball).place.x, 60);
    EXPECT_GT(world.at(ball).turn, 0) << "it rolls clockwise to the right";
}

} // namespace
