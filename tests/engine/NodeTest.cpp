#include "engine/core/Node.h"

#include <gtest/gtest.h>

#include "engine/core/Events.h"
#include "engine/core/Stage.h"

using namespace engine;

struct NodeTest : testing::Test {
    void TearDown() override { Stage::get().clear(); }
};

TEST_F(NodeTest, WhatInitStartsWaitsForTheRunningScene) {
    auto scene = create<Node>(), node = create<Node>();
    int calls = 0;
    node->after(0.01f, [&] { calls++; });
    scene->add(node);
    Stage::get().frame(1);
    EXPECT_EQ(calls, 0);
    Stage::get().replace(scene);
    Stage::get().frame(1);
    EXPECT_EQ(calls, 1);
}

/// As when a tap that a node makes hurries a show.
TEST_F(NodeTest, TimeMayPassInsideACall) {
    auto scene = create<Node>(), node = create<Node>();
    Stage::get().replace(scene);
    scene->add(node);
    std::string calls;
    node->after(0, [&, word = std::string("a word too long to stand inside its string")] {
        node->step(1);
        node->step(1);
        calls += word.substr(0, 1);
    });
    node->after(0.5f, [&] { calls += "b"; });
    node->after(9, [&] { calls += "c"; });
    Stage::get().frame(0.1f);
    EXPECT_EQ(calls, "ba");
    Stage::get().frame(9);
    EXPECT_EQ(calls, "bac");
}

TEST_F(NodeTest, EqualsLieInTheOrderOfAdding) {
    auto parent = create<Node>(), a = create<Node>(), b = create<Node>();
    parent->add(a, 5, "card");
    parent->add(b, 5, "card");
    a->setZ(100);
    EXPECT_EQ(parent->children().back(), a);
    a->setZ(5);
    EXPECT_EQ(parent->children().back(), b);
    EXPECT_EQ(parent->child("card"), a);
    EXPECT_EQ(parent->child("joker"), nullptr);
}

TEST_F(NodeTest, PlacesConvertThroughTurnedMirroredAndScaledParents) {
    auto root = create<Node>(), middle = create<Node>(), leaf = create<Node>(), other = create<Node>();
    root->add(middle);
    root->add(other);
    middle->add(leaf);
    middle->setPosition(100, 50);
    middle->setScale(-2, 2);
    middle->setRotation(90);
    leaf->setPosition(10, 0);
    leaf->setSize({20, 10});
    leaf->setAnchor({0.5f, 0.5f});
    const Point on = leaf->worldPosition();
    EXPECT_NEAR(on.x, 100, 1e-3f);
    EXPECT_NEAR(on.y, 70, 1e-3f); // 90 degrees clockwise: left turns to up
    EXPECT_TRUE(leaf->covers(on));
    EXPECT_FALSE(leaf->covers(on + Point{12, 0}));
    other->setPosition(-30, 8);
    other->setScale(0.5f);
    const Point corner = leaf->worldPoint({20, 10});
    leaf->changeParent(*other, 3);
    EXPECT_NEAR(leaf->worldPosition().y, 70, 1e-3f);
    EXPECT_NEAR((leaf->worldPoint({20, 10}) - corner).length(), 0, 1e-2f);
}

TEST_F(NodeTest, EventsReachThoseWhoStillListen) {
    auto scene = create<Node>(), first = create<Node>(), second = create<Node>();
    scene->add(first);
    scene->add(second);
    std::string heard;
    first->on("coins", [&] {
        heard += "1";
        second->remove();
        scene->on("coins", [&] { heard += "3"; });
    });
    second->on("coins", [&] { heard += "2"; });
    events::post("coins");
    EXPECT_EQ(heard, "1");
    first->remove();
    events::post("coins");
    EXPECT_EQ(heard, "13");
}
