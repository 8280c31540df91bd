#include "engine/core/Action.h"

#include <gtest/gtest.h>

#include "engine/core/Stage.h"

using namespace engine;

struct ActionTest : testing::Test {
    NodePtr scene = create<Node>();
    NodePtr node = create<Node>();
    void SetUp() override {
        Stage::get().replace(scene);
        scene->add(node);
    }
    void TearDown() override { Stage::get().clear(); }
    void play(Seconds seconds) {
        for (int i = 0, frames = int(std::lround(seconds * 60)); i < frames; i++) Stage::get().frame(1 / 60.f);
    }
};

TEST_F(ActionTest, TimeLeftOverGoesToTheNextStep) {
    int rounds = 0;
    node->run(repeat(120, sequence({wait(0.01f), call([&] { rounds++; })})));
    play(0.6f);
    EXPECT_NEAR(rounds, 60, 1);
    play(0.62f);
    EXPECT_EQ(rounds, 120);
    EXPECT_EQ(node->actions(), 0);
}

TEST_F(ActionTest, MovesThatRunTogetherAddUpAndEndExactly) {
    node->run(moveBy(0.5f, {100, 0}));
    node->run(moveBy(0.5f, {0, 50}));
    play(0.52f);
    EXPECT_NEAR(node->position().x, 100, 0.01f);
    EXPECT_NEAR(node->position().y, 50, 0.01f);
    node->run(jumpTo(0.37f, {7, 11}, 250, 2));
    play(0.1f);
    EXPECT_GT(node->position().y, 60);
    play(0.3f);
    EXPECT_EQ(node->position(), (Point{7, 11}));
    node->run(ease(Ease::sineIn, ease(Ease::backIn, moveTo(0.2f, {0, 0}))));
    play(0.22f);
    EXPECT_EQ(node->position(), (Point{0, 0}));
}

TEST_F(ActionTest, ACallMayEndItsNodeItsActionsOrItsScene) {
    int after = 0;
    node->run(sequence({call([n = node.get()] { n->stopActions(); }), call([&] { after++; })}));
    play(0.02f);
    node->run(sequence({removeSelf(), call([&] { after++; })}));
    node->after(0.05f, [&] { after++; });
    const std::weak_ptr<Node> gone = node;
    node.reset();
    play(0.1f);
    EXPECT_TRUE(gone.expired());
    EXPECT_EQ(after, 0);
    scene->run(call([] { Stage::get().clear(); }));
    scene->run(call([&] { after++; }));
    play(0.05f);
    EXPECT_EQ(after, 0);
}

TEST_F(ActionTest, AnActionMayBeginItselfAnew) {
    int calls = 0;
    std::function<void()> again = [&] {
        if (++calls < 3) node->run(sequence({wait(0.1f), call(again)}));
    };
    node->run(sequence({wait(0.1f), call(again)}));
    play(1);
    EXPECT_EQ(calls, 3);
}

TEST_F(ActionTest, TicksKeepTheirIntervalAndTheirKey) {
    int fast = 0, replaced = 0, frames = 0;
    float exact = 0;
    node->every(1 / 240.f, [&](Seconds dt) { fast++, exact = dt; });
    node->every(
        0.5f, [&](Seconds) { replaced += 100; }, "key");
    node->every(
        0.5f, [&](Seconds) { replaced++; }, "key");
    node->everyFrame([&](Seconds) { frames++; });
    play(0.4f);
    EXPECT_EQ(replaced, 0); // the first call comes after one interval
    play(0.6f);
    EXPECT_EQ(fast, 240);
    EXPECT_FLOAT_EQ(exact, 1 / 240.f);
    EXPECT_EQ(replaced, 2);
    EXPECT_EQ(frames, 60);
    node->stopActions();
    node->stopTick("key");
    play(1);
    EXPECT_EQ(replaced, 2);
    EXPECT_EQ(frames, 120);
}
