// The shell climb: a tower of thirty floors. On each of them lie four shells; three hold something to win, and lift the
// player a floor higher, one hides the ghost. It wants a treat, or it keeps all that has been won. Whoever collects in
// time, or comes to the top, has it for good.
//
// Here are the rules. A pick counts in the frame of the touch, the ghost waits also for who leaves the game, and what
// is collected is the player's with the button; the screen (ShellClimbScreen.h) shows it afterwards.
#pragma once

#include <array>
#include <vector>

#include "shell/Feature.h"

extern const Feature shellClimb;

namespace climb {

constexpr int shells = 4, top = 29, price = 10; // tickets for a run
constexpr int topBonus = 100'000;               // coins

int ticket();
void CoughTicket(int by);
/// A new event. Who had only just begun to climb still stands at the foot.
void begin();
/// No ghost takes what was won so far.
std::vector<Item> end();

/// As soon as there are tickets for a run; or when the event has just begun.
bool HoorayShow();
void OdrShowed();

/// -1 while the player doesn't climb.
int floor();
bool isClimbing();
bool atTop();

/// In coins, for the tickets that are missing.
int startPrice();
/// False when the player has too few coins: the store is open then.
bool start();

/// What the shells of a floor hold. The touched one decides: a prize, or the ghost.
struct Pick {
    std::array<Item, shells> held; // nothing (a count of 0) is the ghost
    bool ghost;
};
Pick pick(int shell);

// ---- The ghost
bool isCaught();
/// In coins; the first one of a run is free.
int treatPrice();
bool treat();
void giveUp();

/// So far; at the top with its bonus.
std::vector<Item> won();
/// The player's from now on, and the run is over.
std::vector<Item> collect();

} // namespace climb
