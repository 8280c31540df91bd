#include "events/board/Trail.h"

#include <gtest/gtest.h>

#include "engine/core/Stage.h"

using namespace engine;

TEST(TrailTest, WhoComesFromTheScreenOntoTheWayGoesOnBreathing) {
    const auto scene = create<Node>(), panda = create<Node>();
    const auto trail = create<Trail>(20, std::vector<StoneLook>{{"no_such_stone.png"}});
    scene->add(trail);
    scene->add(panda);
    int breaths = 0;
    panda->every(1, [&](Seconds) { breaths++; });
    Stage::get().replace(scene);
    trail->plant(panda, 5);
    for (int i = 0; i < 40; i++) Stage::get().frame(0.1f);
    EXPECT_GE(breaths, 3);
    Stage::get().clear();
}
