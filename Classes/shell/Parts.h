// What the shell needs from the folders above it and can't include: they fill it in, in Classes/Features.cpp.
#pragma once

#include <vector>

#include "engine/core/Node.h"
#include "shell/GameItem.h"
#include "shell/Words.h"

struct Parts {
    int (*level)();                    // the card level that the player has reached, from 1
    int lastLevel;                     // there they stay
    std::vector<int> (*boosterCost)(); // what boosters 3 to 6 cost before it; empty where it doesn't say
    engine::NodePtr (*levelScene)();   // where a new player begins
    engine::NodePtr (*homeScene)();    // where everybody else does

    void (*give)(GameItem, int count);                              // to the player
    void (*showWon)(engine::Node& scene, const std::vector<Item>&); // they are the player's already
    void (*bringHome)(Words from, const std::vector<Item>&);        // has come by itself: home shows it
    void (*coinsStore)(engine::Node& over) = nullptr;
    /// Gives the player what they have bought, and thanks for it over the scene. Scenes call it once a second.
    void (*handOverPurchases)(engine::Node& scene) = nullptr;

    // What a button opens over its screen; without an entry it opens nothing.
    void (*settings)(engine::Node& over, bool inLevel) = nullptr;
    void (*inbox)(engine::Node& over) = nullptr;
    int (*unreadMail)() = nullptr;
};

const Parts& parts();
