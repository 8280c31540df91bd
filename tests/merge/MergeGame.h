// For the rules of the merge board: a player whose first period has just begun, a clock that can be moved on, and
// chance that repeats itself.
#pragma once

#include <gtest/gtest.h>

#include <initializer_list>

#include "Young/Random.h"
#include "engine/core/WallClock.h"
#include "engine/store/Store.h"
#include "merge/rules/MergeBoard.h"
#include "merge/rules/MergeConfig.h"

struct MergeGame : testing::Test {
    std::time_t now = 1'770'000'000; // 2 February 2026, an early hour
    void SetUp() override {
        engine::setWallClock([this] { return now; });
        engine::Store::get().clear();
        engine::Store::get().set("card_level", 60);
        chance::seed(1);
        MergeConfig::secondsLeft();
    }
    void TearDown() override {
        MergeConfig::setSeason(0);
        engine::Store::get().clear();
        engine::setWallClock({});
    }

    /// Nothing but these lies on the board, from the upper left on.
    static void lay(std::initializer_list<MergeItemData> things) {
        for (int cell = 0; cell < merge::cells; cell++) merge::lift(cell);
        for (const MergeItemData& item : things) merge::lay(merge::Thing::fresh(item));
    }
    static merge::Things board() { return merge::things(); }
};
