// Dream dash: two dice take the panda over thirty pillows in the night sky. Each step brings coins for the next of
// three chests, and many pillows hold something. The third chest ends the board; five boards lead up to the moon and to
// the grand prize, and then they begin anew.
//
// Here are the rules. A throw is decided when the player throws: where it ends and all that it brings are stored in the
// same frame, and the screen (DreamScreen.h) tells the story afterwards.
#pragma once

#include <array>
#include <vector>

#include "shell/Feature.h"

extern const Feature dreamDash;

namespace dream {

constexpr int squares = 30, boards = 5, chests = 3, grandPrize = 60'000;
constexpr const char* changed = "add_dice_num"; // dice

/// A new run.
void begin();

extern const StoredCounter dice;
int tickets(); // on the way to three more dice
constexpr int ticketsAWin = 3;
void levelWon(const WonLevel&);

// ---- The board
int board(); // from 0
int square();
int coins();      // for the chests
int chestCoins(); // that each of them takes
int opened();     // chests
int prize();      // for the whole board, with what was won for it on the way
void addPrize(int);
/// What lies on a square, as it looks; nothing has a count of 0. It stays there when it has been taken.
Item at(int square);

/// A gift that lies on the board for ten minutes.
struct TimeGift {
    int square = -1, seconds = 0; // none
};
TimeGift timeGift();

/// The player comes: tickets become dice, and a new board gets its items. Gives the dice that are a present for who has
/// not had one for two days.
int arrive();

// ---- A throw
struct Throw {
    std::array<int, 2> faces{}; // 0: nothing was thrown
    int from = 0;
    std::vector<int> steps;  // the coins that each one brings
    Item lay{}, found{};     // on the last square; what it has brought
    std::vector<Item> chest; // is full now
    int boardPrize = 0;      // it was the last one: the board's coins ...
    int bonus = 0;           // ... and what of them was won on the way
    int grandPrize = 0;      // ... and this was the last board; the way tells of it
    int walks() const { return faces[0] + faces[1]; }
};
Throw roll();

// ---- The way up to the moon
struct Way {
    int now;       // the board that can be played
    int cleared;   // has just been; -1: it's known already
    bool finished; // all five have just been
};
/// What is new in it counts as seen.
Way way();

/// The first pack of a day brings more dice ...
void packPaid(const Product&);
/// ... which are still to be shown.
int takeBonusDice();

// ---- home shows it by itself as soon as it runs, and later when tickets have brought new dice
bool HoorayShow();
void OdrShowed();

/// An airship may tell of them: not on a day when there was a first pack, and not all the time.
bool bannerFlies();

/// How much of the event the player knows.
int throws();
bool knowsWay();
void learnWay();
bool knowsChests();
void learnChests();

} // namespace dream
