// What the end of a level means for the player: coins, lives, the next level, and what the features make of it. All of
// it is settled at once, in the frame in which the level ends, and stored with that frame. The screens that follow only
// show it: whoever kills the game while they look at one loses nothing, and wins nothing twice.
#pragma once

#include <memory>
#include <vector>

#include "cards/model/CardTable.h"
#include "player/ShownLater.h"
#include "shell/Feature.h"

/// What the win screen shows of a feature, and where among the others: from 1.
struct WinRow {
    FeatureId feature;
    int place;
};

struct Win : WonLevel {
    std::vector<WinRow> rows; // from top to bottom
    bool doubled = false;     // coins() were paid twice: double-coins time runs
    // The counters don't show them yet.
    std::shared_ptr<ShownLater> reward, secondTime;
};

/// Pays for the level that has just been won, and moves on to the next one.
Win recordWin(const CardTable&);
/// Takes a life.
void recordLoss(const CardTable&);

/// What the player's wins in a row mean to others.
struct WinHistory {
    /// Wins in a row above level 25.
    static int winSequenceMark();
    static void resetWinBusiness();
    /// Seconds since the win before the last one, or since the last one of an earlier start; 0 before the first.
    static int getHandlerWinTime();
    static int lastWinTime();
};
