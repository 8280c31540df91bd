// For the rules of a timed event: a new player, for whom its run has just begun, and chance that repeats itself.
#pragma once

#include <gtest/gtest.h>

#include <map>

#include "Young/Random.h"
#include "engine/store/Store.h"
#include "player/ItemService.h"
#include "shell/Feature.h"

template <const Feature& event>
struct RunningEvent : testing::Test {
    void SetUp() override {
        engine::Store::get().clear();
        chance::seed(1);
        ActivitiesManager::begin(event.run);
    }
    void TearDown() override { engine::Store::get().clear(); }

    /// What the player has of all that is won here and there, by its item.
    using Purse = std::map<int, int>;
    static Purse purse() {
        Purse all;
        for (const GameItem id : {item::joker, item::fiveCards, item::undo, item::lightning, item::wand, item::dice,
                                  item::twoJokers, item::coins})
            all[id] = ItemService::AlgorithmCount(id);
        return all;
    }
};
