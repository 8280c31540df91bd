#include "games/runner/model/Run.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

using Panda = Run; // every test has a Run of its own

/// A level of ground with whatever else a test wants on it.
Panda onGround(const std::string& groups = "", float end = 9000) {
    return Panda(RunLevel::parse(R"({"Flag": [[8000, 102]], "Grounds": [[-960, 102, )" + std::to_string(end) + "]]" +
                                 (groups.empty() ? "" : ", " + groups) + "}"));
}

void wait(Panda& run, double seconds) {
    for (const double end = run.time + seconds; run.time < end;) run.moveOn();
}

TEST(RunTest, AJumpAGlideAndADropAreAsLongAsTheMapsReckon) {
    const struct {
        const char* what;
        double held, swipes; // seconds after the jump
        float high, lasts;
    } cases[] = {{"tap", 0, 9, 167, 0.68f}, {"glide", 3, 9, 167, 2.2f}, {"drop", 0, 0.1, 91, 0.43f}};
    for (const auto& one : cases) {
        Panda run = onGround();
        wait(run, 1);
        run.press();
        float highest = 0;
        const double began = run.time;
        while (run.state != Panda::running) {
            const double passed = run.time - began;
            if (passed >= one.held) run.release();
            if (passed >= one.swipes) run.swipeDown();
            run.moveOn();
            highest = std::max(highest, run.y - RunLevel::floor - Panda::radius);
        }
        EXPECT_NEAR(highest, one.high, 1) << one.what;
        EXPECT_NEAR(run.time - began, one.lasts, 0.03) << one.what;
    }
}

TEST(RunTest, WhatATouchDoesDependsOnItsDirection) {
    enum Way { into, onto };
    const struct {
        const char* things;
        Way way;
        Panda::State state;
        bool gone;
    } cases[] = {
        {R"("Boxes": [[1500, 150]])", into, Panda::running, true},
        {R"("Boxes": [[1500, 150]])", onto, Panda::running, false},
        {R"("Barrels": [[1500, 152]])", onto, Panda::falling, true},
        {R"("TreeStumps": [[1500, 143]])", into, Panda::down, false},
        {R"("TreeStumps": [[1500, 143]])", onto, Panda::running, false},
        {R"("StaticStones": [[1500, 141]])", into, Panda::down, false},
        {R"("Women": [[1500, 102, 1]])", into, Panda::down, false},
        {R"("Women": [[1500, 102, 1]])", onto, Panda::jumping, true},
        {R"("Mushrooms": [[1500, 102]])", onto, Panda::jumping, false},
        {R"("Pendulums": [[1500, 144]])", into, Panda::hanging, true},
        {R"("Rides": [[1500, 142]])", into, Panda::riding, true},
        {R"("SkyGrounds": [[1400, 200, 1]])", into, Panda::running, false},
        {R"("SkyGrounds": [[1400, 200, 1]])", onto, Panda::running, false},
    };
    for (const auto& one : cases) {
        Panda run = onGround(one.things);
        const auto thing = [&] {
            return std::ranges::find_if(run.things, [](const RunThing& each) { return each.kind != RunKind::ground; });
        };
        if (one.way == onto) {
            run.scroll = thing()->x - Panda::place;
            run.y = thing()->top() + Panda::radius + 5;
            run.state = Panda::falling;
            run.speed = -300;
        }
        const auto touched = [&] { return thing()->touched; };
        while (!touched() && run.at() < thing()->x + 300) run.moveOn();
        EXPECT_EQ(run.state, one.state) << one.things << (one.way == into ? " into" : " onto");
        EXPECT_EQ(thing()->gone, one.gone) << one.things << (one.way == into ? " into" : " onto");
    }
}

TEST(RunTest, WhoMissesAHeadFallsOverIt) {
    constexpr float beside[] = {-10, 10};
    constexpr Panda::State ends[] = {Panda::jumping, Panda::down};
    for (const char* who : {"Snakes", "Women", "Dinos"}) {
        for (size_t i = 0; i < std::size(beside); i++) {
            Panda run = onGround("\"" + std::string(who) + R"(": [[1500, 102]])");
            const RunThing& walker =
                *std::ranges::find_if(run.things, [](const RunThing& one) { return one.range > 0; });
            run.scroll = walker.left - beside[i] - Panda::place;
            run.y = walker.top() + Panda::radius + 1;
            run.state = Panda::falling;
            run.speed = -600;
            while (!walker.touched) run.moveOn();
            EXPECT_EQ(run.state, ends[i]) << who << ' ' << beside[i];
        }
    }
}

TEST(RunTest, ATurtleCarriesToTheBankAndStaysThere) {
    Panda run(RunLevel::parse(
        R"({"Flag": [[8000, 102]], "Grounds": [[-960, 102, 1000], [2500, 102, 9000]], "Turtles": [[1080, 67.5]]})"));
    while (!run.over() && run.at() < 2700) run.moveOn();
    EXPECT_EQ(run.state, Panda::running);
    const auto turtle = std::ranges::find(run.things, RunKind::ashore, &RunThing::kind);
    ASSERT_NE(turtle, run.things.end());
    EXPECT_FALSE(turtle->gone);
    EXPECT_NEAR(turtle->right(), 2500, 5);
}

TEST(RunTest, WhoseFingerIsDownFloatsOffAnEdgeWithTheUmbrella) {
    Panda run = onGround("", 1700);
    run.press();
    wait(run, 2.4);
    EXPECT_FALSE(run.floats()); // it has landed, and runs on
    wait(run, 0.4);
    EXPECT_TRUE(run.floats());
    run.release();
    EXPECT_FALSE(run.floats());
}

TEST(RunTest, ASwipeFallsThroughOneCloudAndTheNextOneHolds) {
    Panda run = onGround(R"("SkyGrounds": [[600, 400, 9], [600, 200, 9]])");
    run.scroll = 500;
    run.y = 400 + Panda::radius + 60;
    run.state = Panda::jumping;
    run.swipeDown();
    wait(run, 0.8);
    EXPECT_EQ(run.state, Panda::running);
    EXPECT_NEAR(run.y, 200 + Panda::radius, 1);
}

TEST(RunTest, AShieldTakesOneHitWhateverItIs) {
    for (const char* thing :
         {R"("StaticStones": [[2500, 141]])", R"("Women": [[2500, 102, 1]])", R"("TreeStumps": [[2500, 143]])"}) {
        Panda run = onGround(std::string(R"("Shields": [[1000, 147]], )") + thing);
        while (run.at() < 2800) run.moveOn();
        EXPECT_EQ(run.state, Panda::running) << thing;
        EXPECT_EQ(run.shieldLeft(), 0) << thing;
        EXPECT_NEAR(run.x, Panda::place, 20) << thing;
    }
}

TEST(RunTest, ABirdRisesFromTheGroundAndLandsThereLater) {
    Panda run = onGround(R"("Rides": [[1000, 142]])");
    while (run.state != Panda::riding) run.moveOn();
    wait(run, 0.9);
    EXPECT_EQ(run.state, Panda::riding);
    float highest = 0;
    for (int i = 0; i < 20; i++) {
        run.press();
        run.release();
        wait(run, 0.2);
        highest = std::max(highest, run.y);
    }
    EXPECT_LT(highest, 640); // in sight
    wait(run, 1);
    EXPECT_EQ(run.state, Panda::running);
}

TEST(RunTest, AMagnetBringsEachBananaOnce) {
    Panda run =
        onGround(R"("Magnets": [[1000, 147]], "Bananas": [[1020, 150], [1300, 350], [2000, 150], [9500, 600]])");
    wait(run, 4);
    EXPECT_EQ(run.bananas, 3);
}

TEST(RunTest, ABunchLeavesFiveBananasAhead) {
    Panda run = onGround(R"("5Bananas": [[1000, 300]])");
    EXPECT_EQ(RunLevel::parse(R"({"5Bananas": [[1000, 300]]})").bananas(), 5);
    run.scroll = 500;
    run.y = 300;
    run.moveOn();
    run.x = 100; // too far back to pick them up
    wait(run, 0.55);
    std::vector<float> places;
    for (const RunThing& thing : run.things)
        if (thing.kind == RunKind::banana) places.push_back(thing.x);
    EXPECT_EQ(places, (std::vector<float>{1105, 1210, 1315, 1420, 1525}));
}

TEST(RunTest, WhoFallsLosesWhereverThatIs) {
    Panda run = onGround("", 1200);
    run.press(); // held all the way: it only takes longer
    wait(run, 6);
    EXPECT_EQ(run.state, Panda::down);
    EXPECT_LT(run.progress(), 0.5f);
}

TEST(RunTest, ABoughtTryBeginsBeforeTheFallAndTwoInOneSpotGoBackTwoPlaces) {
    Panda lost = onGround(R"("Mushrooms": [[3000, 102]], "TreeStumps": [[4500, 143]])");
    const float first = lost.places.front().scroll;
    wait(lost, 3);
    lost.press();
    lost.release();
    while (!lost.over()) lost.moveOn();
    const size_t places = lost.places.size();
    ASSERT_GE(places, 3u);

    Panda again = onGround();
    again.goOnAfter(lost);
    EXPECT_GT(again.at(), 2000);
    EXPECT_LT(again.at(), lost.at());
    EXPECT_GT(again.shieldLeft(), 2);
    EXPECT_EQ(again.places.size(), places - 1);
    Panda third = onGround();
    third.goOnAfter(again);
    EXPECT_LT(third.at(), again.at());
    for (int i = 0; i < 5; i++) { // there is always one
        Panda next = onGround();
        next.goOnAfter(third);
        third = next;
    }
    EXPECT_EQ(third.scroll, first);
}

TEST(RunTest, TheFlagEndsTheRunOnItsFeet) {
    for (const float screen : {1080.f, 1280.f, 1560.f}) {
        Panda run(RunLevel::parse(R"({"Flag": [[3000, 102]]})"), screen);
        wait(run, 3);
        run.press(); // in front of the flag
        wait(run, 5);
        EXPECT_EQ(run.state, Panda::finished);
        EXPECT_EQ(run.y, RunLevel::floor + Panda::radius);
        EXPECT_NEAR(run.at(), 3000, 5);
        EXPECT_EQ(run.progress(), 1);
    }
}

TEST(RunTest, ADamagedLevelCanStillBeRun) {
    for (const char* text :
         {"", "{", "[1]", R"({"Flag": 3, "Grounds": [[1], "x", [-960, 102, 99999]], "Boxes": [[null, 4]]})",
          R"({"Flag": [[-5, 1e30]], "DropBridges": [[500, 105, 1e30]]})"}) {
        Panda run(RunLevel::parse(text));
        wait(run, 9);
        EXPECT_EQ(run.state, Panda::finished) << text;
    }
}

} // namespace
