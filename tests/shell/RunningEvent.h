// For the rules of a timed event: a new player, for whom its run has just begun, and chance that repeats itself.
#pragma once

#include <gtest/gtest.h>

#include "Young/Random.h"
#include "engine/store/Store.h"
#include "shell/Feature.h"

template <const Feature& event>
struct RunningEvent : testing::Test {
    void SetUp() override {
        engine::Store::get().clear();
        chance::seed(1);
        ActivitiesManager::begin(event.run);
    }
    void TearDown() override { engine::Store::get().clear(); }
};
