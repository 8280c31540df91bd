// The star tournament. For as long as it runs, each won level brings its stars, and thirty opponents gain theirs hour
// by hour. The first ten places win coins, which come with a letter: it is there when the player first comes home after
// the end, and opens by itself that once.
#pragma once

#include <string>

#include "shell/Feature.h"

extern const Feature tournament;

struct Tournament {
    static constexpr int opponents = 30, pays = 10; // places

    static int userMeta(); // the player's stars
    static void addMedianStars(int);

    // ---- Places count from 0. Of two with the same stars the player is ahead, and without any they are last
    static int MethodUserCurrentRank();
    static bool hasPlace(); // that the board shows
    static int getRecordset(int place);
    static std::string getName(int place);
    static std::string opponent(int which); // their names; other races have the same rivals
    static int getKeepCoins(int place);

    /// A new one that the player hasn't heard of.
    static bool HoorayShow();
    static void heard();
};
