// What a feature brings to the home screen: its icon there, screens that others may ask for, and what it shows by
// itself when the player comes home.
#pragma once

#include "engine/core/Node.h"

/// Screens over the home screen that others open, by number: HomeVisit::showEast(ELayers::playLevel).
enum class ELayers {
    rewardPass = 0,
    dreamBoard = 1,
    dreamLevels = 2,
    monthlyQuest = 3,
    starTournament = 4,
    playLevel = 5, // the popup before a level
    piggyBank = 6,
    superSale = 7,
    firstOffer = 8,
    secondOffer = 9,
    wildCardOffer = 10,
    firstSale = 11,
    treasureWheel = 12,
    magicalSale = 13,
    flowerSale = 14,
    jigsaw = 15,
    journey = 16,
    wonderDeals = 17,
    carRace = 18,
    carRaceStart = 19,
    superRoulette = 20,
    coinsWithExtras = 21,
    adventurePass = 22,
    mergeWelcome = 23,
    newYearSale = 25,
    welcomePack = 26
};

struct HomeScreen {
    ELayers number;
    void (*open)(engine::Node& home);
};

struct HomeIcon {
    /// Events fill a grid on the left, offers a column on the right, places to go a row at the foot; one sign of what
    /// the player is building up hangs at the top.
    enum Where { event, offer, place, sign } where = event;
    int turn = 0; // among its like, from 1

    // ---- the usual one: a button with a countdown, and a badge with what the tickets pay for
    int layout = 0; // unless it simply shows the feature's sign
    void (*press)(engine::Node& home) = nullptr;
    int (*badge)() = nullptr;           // another number for it; 0 hides it
    const char* (*picture)() = nullptr; // where that isn't always the same
    bool (*hops)() = nullptr;           // as a won level has brought the player something there
    bool (*sways)() = nullptr;          // unless it always does
    static bool never() { return false; }

    // ---- or a widget of its own, which hides itself when there's nothing to see
    engine::NodePtr (*make)(engine::Node& home) = nullptr;
    bool (*there)() = nullptr; // unless it is simply while the feature runs

    /// Explains the icon to whoever sees it for the first time: true when it does so now. It is asked in its turn among
    /// the offers below.
    bool (*teach)(const engine::NodePtr& icon) = nullptr;
    int teachTurn = 0;
};

/// Something that may open by itself when the player comes home. Whoever has something to show, first in turn, shows
/// it; when it closes, the next ones are asked. (What is no popup posts "check_show_layer" then.)
struct HomeOffer {
    int turn;
    enum When {
        always,
        afterLevel, // won, lost or left
        first       // after the start of the game, before anything else has opened
    } when;
    bool (*show)(engine::Node& home); // true when it does
};

/// For `show`, the usual way: a screen opens when it is due, and it is noted that it was seen.
template <bool (*due)(), void (*seen)(), void (*open)(engine::Node& home)>
bool openWhenDue(engine::Node& home) {
    if (!due()) return false;
    seen();
    open(home);
    return true;
}
