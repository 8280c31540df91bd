// The player's lives. A lost level takes one; they come back one after another, all at once for a refill, or don't
// matter for a while.
#pragma once

struct Lives {
    static constexpr int most = 5;

    static int getLivesShape();     // how many
    static void setLivesPoi(int n); // 0 to 5. The first one lost starts the countdown
    /// Takes one, unless they are unlimited just now.
    static void loseOne();
    /// Hands over the lives that have come back; gives the seconds until the next one, or -1 when none is on its way.
    static int getLoadDeviceLeftTime();
    /// Starts the countdown when lives are missing and none runs. Whoever shows lives calls it once a second.
    static void keepCounting();
    /// Counts from now on when exactly one life is missing.
    static void AncientLoseLivesStartCil();

    // ---- as many as wanted, for a while
    static bool isVeryLive();
    static int getUnlimitedPreventLeftBird();         // seconds left, or 0
    static int getNeitherIceEndTime();                // by the game clock
    static void SilentUnlimitedLiveTime(int seconds); // so much longer; and all lives are back

    /// Whether a level can be started: with a life that has come back by now, too.
    static bool canPlay();
};
