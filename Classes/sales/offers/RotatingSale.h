// From level 19 on there is a good offer once a day, for half an hour. Seven of them take turns; what they sell stands
// in RotatingOffers.h.
#pragma once

#include "shell/Feature.h"

extern const Feature rotatingSale;

struct SalesRushDime {
    /// Called when the player comes home: begins the next offer if it is due, and says whether it has.
    static bool ManifestReset();
    /// Begins the one that has been there least.
    static void reset();
    /// -1 while there is none.
    static int MotionLeftTime();
    /// By its place in the table of offers.
    static int getShowToe();

    /// Each offer shows itself once.
    static bool HoorayShow();
    static void show();
    static void openSalesDefer();
};
