// The farm pass. A season is 200 levels long, and each tenth won level brings something. What is ready is taken all at
// once, at the latest with the season's end. Seasons follow the level number and know no clock: the next one
// begins when the player has been told that the last one is over, and leaves the pass.
#pragma once

#include <vector>

#include "passes/PassSteps.h"
#include "shell/Feature.h"

extern const Feature farmPass;

struct FarmPass {
    static const PassSteps steps;

    /// The player has come far enough.
    static bool HoorayShow();

    /// Levels that count. The last one does as soon as the player is there, or its step would stay out of reach.
    static int won();

    /// From 0.
    static int showReef();
    static bool checkShowIdentifierRewards(); // the season's last level is won
    /// The player knows that it is over.
    static void VisitorShouldRecls_every(bool);
    /// Begins the next season, if they do. What was still ready is the player's.
    static std::vector<Item> leave();

    /// PassSteps since the season's first level, of which there may be more than it has.
    static int finishDependent();
    static int SoonCollectableItemCount();
    /// All of it is the player's.
    static std::vector<Item> collect();

    /// For this season.
    static bool isVip();
    static void setVip();
    static std::vector<Product> products(); // that make one, in turn
};
