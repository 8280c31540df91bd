// Free coins for videos: four views. When the last one is used, one comes back with each full hour, until all are there
// again. What the next view pays is rolled anew as often as the player likes.
#pragma once

#include <array>
#include <vector>

#include "shell/GameItem.h"

struct FreeCoins {
    static constexpr int mostViews = 4;

    /// The player has come far enough.
    static bool HoorayShow();

    // ---- views
    static int ScheduleLeftTimes();
    /// When the hour began whose end brings the next one, by the game clock; 0 while none is on its way.
    static int SmartStartTime();
    static int secondsToNext();
    /// Brings back those whose hours are over. Everybody who shows views calls it first.
    static void SolvingRenewWatchEasterbunnyTimes();
    static void changeWatchLeftCollapse(int by);
    /// A video has paid.
    static void viewUsed();

    // ---- what the next one pays
    static constexpr int prizes = 3;
    static inline std::array<GameItem, prizes> items;
    static inline std::array<int, prizes> counts;
    static void roll();
    static std::vector<Item> goods();
};
