// Magic pair: a memory game on a way of eight boards (games/path).
//
// Here are the rules. A board that is paid for stays open until it is cleared or given up, even when the game is
// killed.
#pragma once

#include "games/pair/PairBoard.h"
#include "games/path/Path.h"

extern const Feature magicPair;

namespace pair {

constexpr const char* changed = "magic_pair_changed"; // tickets

/// A new run.
void begin();
extern const Path way;

// ---- home shows it by itself to those who have tickets
bool HoorayShow();
void OdrShowed();

/// The board that is open; without one it has no tiles.
PairBoard board();
PairBoard::Turn turn(int tile);
void leave();

constexpr int triesPrice = 5000; // for three more, when there are none left
/// False when the coins don't suffice.
bool buyTries();

constexpr int finderPrice = 3000; // for a crystal ball, when there are none left
int finders();
/// It finds two that are alike. Nothing when the coins don't suffice.
std::optional<std::pair<int, int>> find();

/// How much of the event the player knows.
int lesson();
void setLesson(int);

} // namespace pair
