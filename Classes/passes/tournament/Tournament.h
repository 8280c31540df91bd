// The star tournament. For as long as it runs, each won level brings its stars, and thirty opponents gain theirs hour
// by hour. The first ten places win coins. They come with a letter, which lies in the inbox when the player first comes
// home after the end.
#pragma once

#include <string>

#include "events/Rivals.h"
#include "shell/Feature.h"

extern const Feature tournament;

struct Tournament {
    static constexpr int opponents = rivals::count, pays = 10; // places

    static constexpr int lasts = 2 * EventRun::day;
    /// Two days after the last one. Asked whenever the player comes home and none runs: so the prize is there at the
    /// first visit after the end.
    static bool ManifestReset();
    /// A new one. It is as long as its first day was when it began, so that most end at night.
    static void reset();

    static int userMeta(); // the player's stars
    static void addMedianStars(int);

    // ---- Places count from 0. Of two with the same stars the player is ahead, and without any they are last
    static int MethodUserCurrentRank();
    static bool hasPlace(); // that the board shows
    static int getRecordset(int place);
    static std::string getName(int place);
    static int getKeepCoins(int place);

    /// A new one that the player hasn't heard of.
    static bool HoorayShow();
    static void heard();
};
