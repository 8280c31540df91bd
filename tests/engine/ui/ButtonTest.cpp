/*
 * Drives buttons and scroll views with made-up fingers and compares what a button hears, one
 * letter for each event, with the expected string. finger() puts touches into Touches and lets a
 * frame pass after each, since the stage hands them out in its frames. ScrollTest puts the same
 * button into a list, so that both want the same finger and the list may take it away from the
 * button.
 */
#include "engine/ui/Button.h"

#include <gtest/gtest.h>

#include "engine/core/Stage.h"
#include "engine/graphics/Painter.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Touch.h"

using namespace engine;

struct ButtonTest : testing::Test {
    NodePtr scene = create<Node>();
    std::shared_ptr<Button> button = create<Button>();
    std::string heard; // p pressed, + began, ~ moved, . ended, x cancelled

    void SetUp() override {
        Stage::get().replace(scene);
        button->setSize({100, 100});
        button->setPosition(100, 100);
        button->onPress([this] { heard += 'p'; });
        // Picks the letter by the number of the Press value, so the string has to keep the order
        // of that enum.
        button->onTouch([this](Press how) { heard += "+~.x"[int(how)]; });
    }
    void TearDown() override { Stage::get().clear(); }

    /// Presses, moves through these points and lets go at the last, a frame each.
    std::string finger(std::vector<Point> way) {
        heard.clear();
        Touches::get().press(0, way.front());
        frame();
        for (size_t i = 1; i < way.size(); i++) {
            Touches::get().drag(0, way[i]);
            frame();
        }
        Touches::get().release(0, way.back());
        frame();
        return heard;
    }
    void frame() { Stage::get().frame(1 / 60.f); }
};

TEST_F(ButtonTest, IsPressedWhenTheFingerIsLetGoOnIt) {
    scene->add(button);
    EXPECT_EQ(finger({{100, 100}}), "+p.");
    // Leaving the button and letting go outside cancels the press, while coming back before that
    // still counts. A finger that was put down elsewhere never becomes a press.
    EXPECT_EQ(finger({{100, 100}, {300, 100}}), "+~x");
    EXPECT_EQ(finger({{100, 100}, {300, 100}, {110, 100}}), "+~~p.");
    EXPECT_EQ(finger({{300, 100}, {100, 100}}), "");
    button->setOpacity(0);
    // Transparent is not hidden: the button can still be pressed.
    EXPECT_EQ(finger({{100, 100}}), "+p.");
    button->setEnabled(false);
    EXPECT_EQ(finger({{100, 100}}), "");
}

TEST_F(ButtonTest, GetsItsNormalLookBackWhenThePressCannotGoOn) {
    scene->add(button);
    const auto hold = [&] {
        heard.clear();
        Touches::get().press(0, {100, 100});
        frame();
        EXPECT_TRUE(button->held());
    };
    hold();
    button->setEnabled(false);
    EXPECT_FALSE(button->held());
    EXPECT_EQ(heard, "+x");
    button->setEnabled(true);
    hold();
    Touches::get().cancelAll();
    EXPECT_FALSE(button->held());
    hold();
    button->remove();
    EXPECT_FALSE(button->held());
    // hold() clears the string each time, so this is the last press alone: a removed button lets
    // go without telling its handler.
    EXPECT_EQ(heard, "+");
}

TEST_F(ButtonTest, TakesMoreRoomWhenEnlargedButStaysInPlace) {
    scene->add(button);
    const auto label = create<Node>();
    button->add(label);
    const Point before = label->worldPosition();
    EXPECT_EQ(finger({{155, 100}}), "");
    button->enlarge(1.3f);
    button->enlarge(1.3f); // some screens do it twice
    // Twice 1.3 makes 1.69, so the button now reaches 84.5 from its middle at 100: from 15.5 to
    // 184.5. That takes in 180 and 20, but not 190.
    EXPECT_EQ(finger({{180, 20}}), "+p.");
    EXPECT_EQ(finger({{190, 100}}), "");
    EXPECT_EQ(button->size(), (Size{100, 100}));
    EXPECT_EQ(label->worldPosition(), before);
}

TEST_F(ButtonTest, AHandlerMayRemoveOrReplaceAnything) {
    scene->add(button);
    const std::weak_ptr<Button> gone = button;
    button->onPress([this] {
        // Replaces the very handler that is running and then drops the test's hold on the button.
        // The handler must stay alive to its last line, and the button until the end of the touch
        // has been told.
        button->onPress({});
        button->remove();
        button.reset();
        heard += '!';
    });
    EXPECT_EQ(finger({{100, 100}}), "+!.");
    EXPECT_TRUE(gone.expired());
}

struct ScrollTest : ButtonTest {
    std::shared_ptr<ScrollView> list = create<ScrollView>(Size{200, 200});
    void SetUp() override {
        ButtonTest::SetUp();
        scene->add(list);
        // The list starts at its top with the inner part at -800, so the button at 900 shows at
        // 100.
        list->setInnerSize({200, 1000});
        list->inner()->add(button);
        button->setPosition(100, 900); // in the middle of the window
    }
    float top() const { return list->innerPosition().y + 800; } // how far the list has been pulled up
    void wait(Seconds seconds) {
        for (int i = 0; i < seconds * 60; i++) frame();
    }
};

TEST_F(ScrollTest, APullMovesTheListAndCancelsThePress) {
    EXPECT_EQ(finger({{100, 100}}), "+p.");
    EXPECT_EQ(finger({{100, 100}, {104, 106}}), "+~p."); // a finger is never quite still
    EXPECT_EQ(top(), 0);
    EXPECT_EQ(finger({{100, 100}, {100, 108}, {100, 150}, {100, 190}}), "+~~x");
    // Of a pull of 90 at most 10 may be lost before the list knows it for one.
    EXPECT_GE(top(), 80);
    const float released = top();
    wait(3);
    EXPECT_GT(top(), released + 50);     // it glides on
    EXPECT_EQ(finger({{100, 100}}), ""); // the button is no longer where it was
}

TEST_F(ScrollTest, WhatIsScrolledAwayTakesNothing) {
    // Puts the button's middle at 900 - 660 = 240 and its lower edge at 190, so just a strip of 10
    // is left below the window's upper edge at 200.
    list->setInnerPosition({0, -660});
    EXPECT_EQ(finger({{100, 240}}), ""); // the button's middle, above the window
    EXPECT_EQ(finger({{100, 195}}), "+p.");
}

TEST_F(ScrollTest, RowsFarOutsideAreNotEvenAsked) {
    struct Row : Node {
        mutable int asked = 0;
        void draw(Painter&, const Transform&, const Tint&) const override { asked++; }
    };
    const auto row = [this](float height, Size size) {
        const auto made = create<Row>();
        made->setPosition(0, height);
        made->setSize(size);
        list->inner()->add(made);
        return made;
    };
    // The window shows the heights 800 to 1000. The row at 700 ends just below it and is still
    // drawn, the one at 100 is far off, and the holder has no size to judge it by, so it has to be
    // asked.
    const auto seen = row(850, {200, 90}), near = row(700, {200, 90}), far = row(100, {200, 90}),
               holder = row(100, {}); // what stands on it may be anywhere
    BlindPainter painter;
    painter.frame(*scene);
    EXPECT_EQ((std::vector{seen->asked, near->asked, far->asked, holder->asked}), (std::vector{1, 1, 0, 1}));
    list->setInnerPosition({0, 0});
    painter.frame(*scene);
    EXPECT_EQ(far->asked, 1);
}

TEST_F(ScrollTest, SpringsBackFromItsEnds) {
    finger({{100, 180}, {100, 100}, {100, 20}});
    // Pulled down at its top, the list follows the finger beyond its end for as long as it is
    // held.
    EXPECT_LT(top(), -20);
    wait(2);
    EXPECT_EQ(top(), 0);
}

TEST_F(ScrollTest, ScrollsToAPercent) {
    int calls = 0;
    list->onScroll([&] { calls++; });
    list->scrollToPercent(0, 50, 0);
    // The way to scroll is 1000 - 200 = 800, so half of it is 400; with a time of 0 the list is
    // there at once.
    EXPECT_EQ(top(), 400);
    list->scrollToPercent(0, 100, 0.5f);
    wait(0.6f);
    EXPECT_EQ(top(), 800);
    EXPECT_GT(calls, 20);
    list->setInnerSize({200, 500}); // what stood at the top stays there as far as it can
    // Keeping the top edge where it was, at 1000, would need an inner position of 500; the list
    // ends at 0.
    EXPECT_EQ(list->innerPosition().y, 0);
}

TEST_F(ScrollTest, AListInAListTakesOnlyItsOwnDirection) {
    const auto outer = create<ScrollView>(Size{200, 200});
    outer->setDirections(true, false);
    outer->setInnerSize({600, 200});
    list->changeParent(*outer->inner(), 0);
    scene->add(outer);
    finger({{150, 100}, {130, 103}, {90, 105}});
    // The finger goes 60 sideways and only 5 up, so the outer list takes it although the inner one
    // lies in front.
    EXPECT_LT(outer->innerPosition().x, -30);
    EXPECT_EQ(top(), 0);
    // Back to the start, so that the check at the end sees only what the second pull did.
    outer->setInnerPosition({0, 0});
    finger({{10, 100}, {12, 130}, {14, 170}});
    EXPECT_GT(top(), 30);
    EXPECT_EQ(outer->innerPosition().x, 0);
}
