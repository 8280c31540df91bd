// Dice town: two dice take the panda around a little town of 24 squares. Each step brings cash, which builds one house
// after the other; when all twelve stand, the grand prize is the player's, and a new town begins.
//
// Here are the rules. A throw is decided when the player throws: where it ends and all that it brings are stored in the
// same frame, and the screen (TownScreen.h) tells the story afterwards. So it is with a house that is built.
#pragma once

#include <array>
#include <vector>

#include "shell/Feature.h"

extern const Feature diceTown;

namespace town {

constexpr int squares = 24, houses = 12;
constexpr const char* changed = "monopoly_changed"; // dice or tickets

/// A new run.
void begin();
/// Presents that nobody has picked, the houses that there is cash for, and a grand prize that nobody has seen.
std::vector<Item> end();

extern const StoredCounter dice;
int tickets(); // on the way to three more dice
void addTickets(int);
int cash();
int square();
int built();

/// For every twelve tickets three dice: done when the player comes to town.
void changeTickets();

// ---- A throw
constexpr int plane = 6, lands = 18; // from here the panda flies there

struct Found {
    int cash = 0, prize = 0;    // prize: so much more in the grand one
    Item goods{item::coins, 0}; // none when the count is 0
    bool byChance = false;      // as a card has it
    bool presents = false;      // see below
};
struct Throw {
    std::array<int, 2> faces{}; // 0: nothing was thrown
    int from = 0;
    std::vector<int> steps; // the cash that each one brings; those of the flight, too
    Found found;            // on the last square
    int walks() const { return faces[0] + faces[1]; }
    bool flies() const { return int(steps.size()) > walks(); }
};
/// Not before the next house is built, once there is cash for it.
bool canThrow();
Throw roll();

// ---- Four presents, of which the player picks three
constexpr int boxes = 4, picks = 3;

/// How many may still be opened; also the next day, if need be.
int picksLeft();
Item present(int box);
bool isOpen(int box);
/// The player's from now on. Nothing (a count of 0) for an open box, or without a pick.
Item open(int box);

// ---- Houses
int price(int house); // of the first one: 0
bool canBuild();
/// What the new neighbors bring; nothing when there is too little cash.
std::vector<Item> build();

int grandPrize(); // so far, in coins
bool isComplete();
/// The grand prize, once; and the first stone of a new town.
int collect();

// ---- home shows it by itself in the first two days, and later when tickets have brought new dice
bool HoorayShow();
void OdrShowed();

} // namespace town
