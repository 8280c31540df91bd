/*
 * Plays the keyframes of a small lamp layout and checks how its nodes stand after a given number
 * of frames. SetUp() writes the layout and loads it twice, once as a tree of nodes and once as a
 * timeline, and a node's run() joins the two. After that, play() on the timeline picks the frames,
 * and the fixture's own play() lets them pass. The last test goes through a Figure instead, which
 * has a lamp of its own and is given clips by name.
 */
#include "engine/layout/Timeline.h"

#include "engine/core/Scheduler.h"
#include "engine/layout/Figure.h"
#include "tests/engine/layout/Drawn.h"

using namespace engine;

// A lamp that opens in frames 0 to 20 (its glass is hidden for the first ten), blinks in 30 to 40, and turns.
struct TimelineTest : Drawn {
    NodePtr lamp;
    TimelinePtr timeline;

    void SetUp() override {
        Drawn::SetUp();
        // Each key gives a frame, the value there and, if named, the way the value gets there from
        // the key before: the turn stays 0 up to frame 50 and reaches 90 at frame 60. No node is
        // called foot/shade, so that track has nothing to move.
        write("lamp.csb", R"({"kind": "node", "children": [{"kind": "node", "name": "foot", "at": [5, 5], "children": [
            {"kind": "box", "name": "glass", "size": [10, 10]}]}],
          "tracks": [
            {"node": "foot", "at": [[0, 5, 5], [20, 105, 5]], "turn": [[0, 0], [50, 0, "jump"], [60, 90, "backOut"]]},
            {"node": "foot/glass", "visible": [[0, 0], [10, 1, "jump"]], "opacity": [[30, 255], [40, 55, "sineInOut"]],
             "colour": [[30, 0, 0, 0], [40, 200, 100, 0]]},
            {"node": "foot/shade", "scale": [[0, 1, 1], [20, 2, 2]]}],
          "clips": {"open": [0, 20], "blink": [30, 40]}})");
        lamp = layout::load("lamp.csb");
        timeline = layout::timeline("lamp.csb");
    }
    void light() {
        Stage::get().scene()->add(lamp);
        lamp->run(timeline);
    }
    // Looked up afresh at each call, so that a test can point lamp at another copy and go on using
    // foot() and glass().
    Node& foot() { return *lamp->child("foot"); }
    Node& glass() { return *foot().child("glass"); }
};

TEST_F(TimelineTest, PlaysOnceAndRestsExactlyOnItsLastFrame) {
    timeline->play(0, 20);
    lamp->run(timeline);
    EXPECT_FALSE(glass().visible()); // the first frame shows before the screen does
    Stage::get().scene()->add(lamp);
    play(9);
    EXPECT_FALSE(glass().visible());
    // Nine frames into the way from 5 to 105: 5 + 100 * 9 / 20 = 50.
    EXPECT_NEAR(foot().position().x, 50, 0.01f);
    play(2);
    EXPECT_TRUE(glass().visible());
    EXPECT_TRUE(timeline->playing());
    play(9);
    EXPECT_FALSE(timeline->playing());
    EXPECT_EQ(foot().position(), (Point{105, 5}));
    play(2);
    EXPECT_EQ(Scheduler::get().nodes(), 0); // at rest it costs nothing
    // Backwards, and without another run(): the timeline at rest still belongs to its lamp.
    timeline->play(20, 0);
    play(30);
    EXPECT_EQ(timeline->frame(), 0);
    EXPECT_EQ(foot().position(), (Point{5, 5}));
}

TEST_F(TimelineTest, ANewPlayReplacesTheOldOneAtOnce) {
    light();
    timeline->play("blink", true);
    play(25);
    // 25 frames in a clip of 10 are two whole rounds and five frames, which is frame 35, half way:
    // opacity 255 - 200 / 2 = 155, red 200 / 2 = 100.
    EXPECT_EQ(timeline->rounds(), 2);
    EXPECT_NEAR(timeline->frame(), 35, 0.01f);
    EXPECT_NEAR(glass().opacity(), 155, 1);
    EXPECT_NEAR(glass().colour().r, 100, 1);
    timeline->hold(60);
    EXPECT_EQ(foot().rotation(), 90);
    EXPECT_FALSE(timeline->playing());
    EXPECT_FALSE(timeline->play("dance"));
    EXPECT_EQ(logged.size(), 1u);
    timeline->setSpeed(2);
    timeline->play("open");
    // At double speed five frames lead to frame 10, where x is 5 + 100 / 2 = 55.
    play(5);
    EXPECT_NEAR(foot().position().x, 55, 0.01f);
}

TEST_F(TimelineTest, LeavesAloneWhatDoesNotChangeInItsFrames) {
    light();
    timeline->play("blink", true);
    play(3);
    // The keys for the foot's place lie at 0 and 20, so nothing changes between 30 and 40, and the
    // timeline must not write the place there.
    foot().setPosition(-40, 0); // by the game, which opens a drawer
    play(20);
    EXPECT_EQ(foot().position(), (Point{-40, 0}));
}

TEST_F(TimelineTest, GoesOnFromWhatIsSeen) {
    light();
    timeline->play(50, 60, true);
    play(5);
    const float turned = foot().rotation();
    EXPECT_GT(turned, 0);
    EXPECT_TRUE(timeline->goOn("open"));
    play(20);
    EXPECT_EQ(foot().rotation(), turned); // it doesn't turn in that clip
    EXPECT_EQ(foot().position(), (Point{105, 5}));
}

TEST_F(TimelineTest, RunsOnACopyWithinAnotherLayoutUntilItsActionsEnd) {
    write("room.csb",
          R"({"kind": "node", "children": [{"kind": "layout", "name": "lamp", "at": [100, 0], "file": "lamp.csb"}]})");
    const auto room = layout::load("room.csb");
    Stage::get().scene()->add(room);
    lamp = room->child("lamp");
    lamp->run(timeline);
    timeline->play(0, 20);
    play(10);
    EXPECT_NEAR(foot().position().x, 55, 0.01f);
    lamp->stopActions();
    play(10);
    EXPECT_NEAR(foot().position().x, 55, 0.01f);
    foot().remove();
    lamp->run(timeline); // nothing to move is no fault
    timeline->play(0, 20);
    play(30);
    EXPECT_TRUE(logged.empty());
}

TEST_F(TimelineTest, AFigureDoesOneThingAfterAnother) {
    const auto figure = create<Figure>("lamp.csb");
    Stage::get().scene()->add(figure);
    lamp = figure->drawn();
    figure->play("blink", true);
    figure->queue("open", false);
    figure->queue("blink", true);
    play(9);
    EXPECT_LT(glass().opacity(), 100); // the round is played to its end
    play(12);
    // Of the 21 frames so far the blink took 10, so the foot is 11 frames on its way, at about 60.
    EXPECT_GT(foot().position().x, 50);
    play(20);
    EXPECT_EQ(foot().position().x, 105);
    EXPECT_TRUE(figure->playing());
    EXPECT_LT(glass().opacity(), 255);

    figure->queue("open", false);
    // play() drops what was queued; otherwise the lamp would open once and then stand still.
    figure->play("blink", true); // on second thoughts
    play(60);
    EXPECT_TRUE(figure->playing());

    // Takes the foot away from 105, so that the check below can only succeed if once() has really
    // moved it.
    foot().setPosition(0, 0);
    figure->once("open");
    play(3);
    figure->once("open"); // in a hurry
    play(25);
    EXPECT_EQ(foot().position().x, 105);
    EXPECT_EQ(figure->usual(), "blink");
    EXPECT_TRUE(figure->playing()); // again what it did before
}
