/*
 * Checks which nodes hear a touch, in which order, and what happens when nodes or scenes go away
 * meanwhile. Touches are put into Touches and reach the listeners in the next Stage frame, from
 * the front node to the back, until one takes them. Most tests put up boxes that write what they
 * hear into one string, so a single comparison covers both the receivers and their order.
 */
#include "engine/ui/Touch.h"

#include <gtest/gtest.h>

#include "engine/core/Stage.h"
#include "engine/ui/Widgets.h"

using namespace engine;

struct TouchTest : testing::Test {
    NodePtr scene = create<Node>();
    std::string heard;

    void SetUp() override { Stage::get().replace(scene); }
    void TearDown() override { Stage::get().clear(); }

    /// A box of 100 x 100 that notes what it hears: its letter, and + for began, ~ moved, . ended, x cancelled.
    NodePtr box(Node& parent, char letter, Point at, int z = 0, bool letsThrough = false) {
        const auto node = create<Node>();
        node->setSize({100, 100});
        node->setPosition(at);
        parent.add(node, z);
        const auto note = [this, letter](char what) { return [=, this](const Touch&) { heard += {letter, what}; }; };
        TouchListener ear;
        // The listener stays with the node, so it holds a plain pointer; a shared one would keep
        // the node alive for ever.
        ear.began = [=, this, raw = node.get()](const Touch& t) {
            // False hands the touch on to the next node behind; true takes it, and then moves and
            // the end come here too.
            if (!raw->covers(t.at)) return false;
            heard += {letter, '+'};
            return true;
        };
        ear.moved = note('~');
        ear.ended = note('.');
        ear.cancelled = note('x');
        ear.letsThrough = letsThrough;
        node->listen(ear);
        return node;
    }
    std::string tap(Point at) {
        heard.clear();
        Touches::get().press(0, at);
        // A frame of no length hands out the touches without moving time on.
        Stage::get().frame(0);
        Touches::get().release(0, at);
        Stage::get().frame(0);
        return heard;
    }
};

TEST_F(TouchTest, GoesFrontToBackByDrawingOrder) {
    const auto a = box(*scene, 'a', {0, 0});
    const auto b = box(*scene, 'b', {50, 0});
    EXPECT_EQ(tap({75, 50}), "b+b.");
    a->setZ(1);
    EXPECT_EQ(tap({75, 50}), "a+a.");
    // A negative z puts c behind its own parent, while d stands in front of it and reaches out
    // beyond it.
    const auto behind = box(*a, 'c', {0, 0}, -1), above = box(*a, 'd', {50, 50});
    EXPECT_EQ(tap({75, 75}), "d+d.");
    EXPECT_EQ(tap({25, 25}), "a+a.");
    a->setPosition(500, 0);
    // Now a covers 400 to 500. The point 490 is 10 inside it, 510 is outside, and 420 at height
    // 120 is the point 80, 120 in a, where only d lies.
    a->setScale(-1, 1); // mirrored about its left edge
    EXPECT_EQ(tap({490, 20}), "a+a.");
    EXPECT_EQ(tap({510, 20}), "");
    EXPECT_EQ(tap({420, 120}), "d+d.");
    // Within a it starts at 100, which mirrored is 300 to 400 on the stage.
    behind->setPosition(100, 0);
    EXPECT_EQ(tap({320, 20}), "c+c.");
    behind->setPosition(0, -100);
    // The point is inside c, but below the stage.
    EXPECT_EQ(tap({450, -50}), "") << "around the stage";
}

TEST_F(TouchTest, HiddenAndCutOffPartsHearNothingButSeeThroughOnesDo) {
    const auto window = create<Panel>(Size{100, 100});
    scene->add(window);
    window->setClipping(true);
    const auto inside = box(*window, 'a', {50, 0});
    EXPECT_EQ(tap({75, 50}), "a+a.");
    EXPECT_EQ(tap({125, 50}), "");
    inside->setOpacity(0);
    EXPECT_EQ(tap({75, 50}), "a+a.");
    // Unlike opacity, this silences the node together with all that stands in it.
    window->setVisible(false);
    EXPECT_EQ(tap({75, 50}), "");
}

TEST_F(TouchTest, AModalNodeKeepsEverythingFromWhatLiesBehindIt) {
    box(*scene, 'a', {0, 0});
    const auto layer = create<Node>();
    scene->add(layer);
    box(*layer, 'b', {100, 0});
    EXPECT_EQ(tap({50, 50}), "a+a.");
    // The layer has no size of its own, yet stops touches everywhere; its own children still hear
    // theirs.
    makeModal(*layer);
    EXPECT_EQ(tap({50, 50}), "");
    EXPECT_EQ(tap({150, 50}), "b+b.");
    layer->remove();
    EXPECT_EQ(tap({50, 50}), "a+a.");
}

TEST_F(TouchTest, ATouchThatIsLetThroughReachesTheNextOneToo) {
    box(*scene, 'a', {0, 0});
    box(*scene, 'b', {0, 0});
    box(*scene, 'c', {0, 0}, 0, true);
    // c is in front and shares the touch with b. b keeps it, so a hears nothing, and the end goes
    // to both who took it.
    EXPECT_EQ(tap({50, 50}), "c+b+c.b.");
}

TEST_F(TouchTest, APinchSeesBothFingersWhereTheyAreNow) {
    std::vector<float> widths;
    TouchListener ear;
    ear.began = [](const Touch&) { return true; };
    ear.moved = [&](const Touch&) {
        const auto& f = Touches::get().down();
        widths.push_back(f[1].at.x - f[0].at.x);
        widths.push_back(f[1].before.x - f[0].before.x);
    };
    scene->listen(ear);
    auto& touches = Touches::get();
    touches.press(1, {100, 0});
    touches.press(2, {200, 0});
    touches.drag(1, {80, 0});
    touches.drag(2, {210, 0});
    touches.drag(1, {50, 0});
    Stage::get().frame(0);
    // Three moves before the frame become one for each finger. Both calls see the last places, 210
    // - 50 = 160, and those before the frame, 200 - 100 = 100, and not the 80 in between.
    EXPECT_EQ(widths, (std::vector<float>{160, 100, 160, 100})); // one call for each finger
    EXPECT_EQ(touches.down().size(), 2u);
    touches.release(1, {50, 0});
    Stage::get().frame(0);
    EXPECT_EQ(touches.down().size(), 1u);
}

TEST_F(TouchTest, NodesMayGoAtAnyMoment) {
    const struct { std::string moment, heard; } cases[] = {{"began", "!"}, {"moved", "b+!"}, {"ended", "b+b~!"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.moment);
        auto first = create<Node>(), second = box(*scene, 'b', {0, 0});
        scene->add(first, 1);
        // Removes both nodes from within a listener of the first. The last line still uses what
        // this function has captured, so the listener must outlive its node until it returns.
        const auto goes = [&, raw = first.get()](const char* moment) {
            if (moment != c.moment) return;
            second->remove();
            second.reset();
            raw->remove();
            heard += '!';
        };
        TouchListener ear;
        ear.letsThrough = true;
        ear.began = [=](const Touch&) { return goes("began"), true; };
        ear.moved = [=](const Touch&) { goes("moved"); };
        ear.ended = [=](const Touch&) { goes("ended"); };
        first->listen(ear);
        first.reset(); // only the scene holds it
        heard.clear();
        // All three wait for the same frame, so the nodes vanish while later events are still to
        // be handed out.
        Touches::get().press(0, {50, 50});
        Touches::get().drag(0, {60, 50});
        Touches::get().release(0, {60, 50});
        Stage::get().frame(0);
        EXPECT_EQ(heard, c.heard);
        EXPECT_TRUE(scene->children().empty());
    }
}

TEST_F(TouchTest, ATapReachesTheScreenFromInsideAnotherTouch) {
    const auto first = box(*scene, 'a', {0, 0});
    box(*scene, 'b', {200, 0});
    TouchListener ear;
    ear.began = [raw = first.get()](const Touch& t) { return raw->covers(t.at); };
    ear.ended = [](const Touch&) { Touches::get().tap({250, 50}); };
    // Takes the place of the listener that box() gave it, which is why no a is heard below.
    first->listen(ear);
    EXPECT_EQ(tap({50, 50}), "b+b.");
    EXPECT_TRUE(Touches::get().down().empty());
}

TEST_F(TouchTest, AChangeOfSceneTakesEveryFingerBack) {
    box(*scene, 'a', {0, 0});
    const auto next = create<Node>();
    Touches::get().press(0, {50, 50});
    Stage::get().frame(0);
    Stage::get().replace(next);
    // The finger is taken back within replace() itself, without waiting for a frame.
    EXPECT_EQ(heard, "a+ax");
    box(*next, 'n', {0, 0});
    EXPECT_EQ(tap({50, 50}), ""); // neither scene hears anything while they change
    Stage::get().frame(Stage::fade + 0.01f);
    EXPECT_EQ(tap({50, 50}), "n+n.");

    // What the finger did after the change, in the same frame, was not meant for the old scene.
    TouchListener leaving;
    leaving.began = [](const Touch&) {
        Stage::get().replace(create<Node>());
        return true;
    };
    next->listen(leaving);
    heard.clear();
    // This one misses the box and reaches the scene, whose listener changes to another scene. The
    // second finger would hit the box, but must not be handed out any more.
    Touches::get().press(0, {500, 500});
    Touches::get().press(1, {50, 50});
    Stage::get().frame(0);
    EXPECT_EQ(heard, "");
}

TEST_F(TouchTest, KeysReachEveryListenerUntilItsNodeGoes) {
    const auto a = create<Node>(), b = create<Node>();
    scene->add(a);
    scene->add(b);
    int calls = 0;
    for (const auto& node : {a, b}) {
        TouchListener ear;
        // Counts only the letting go of the key, so pressing and releasing it adds one for each
        // listener.
        ear.key = [&](Key key, bool down) { calls += key == Key::back && !down; };
        node->listen(ear);
    }
    const auto back = [] {
        Touches::get().key(Key::back, true);
        Touches::get().key(Key::back, false);
        Stage::get().frame(0);
    };
    back();
    EXPECT_EQ(calls, 2);
    a->remove();
    back();
    // Just the listener that is left adds one to the two from before.
    EXPECT_EQ(calls, 3);
}
