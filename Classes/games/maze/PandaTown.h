// What the panda brings home from the maze: pumpkins. Each one holds candy, and candy builds the thirty houses of its
// town, street by street. The last house of a street pays, and the last one of all pays most; then a new town begins.
//
// These are the rules. Whatever comes out of a pumpkin or a finished street is the player's in the frame of the press.
#pragma once

#include <vector>

#include "shell/GameItem.h"

namespace maze {

int pumpkins();
/// Three things; none without a pumpkin.
std::vector<Item> openPumpkin();

int candy();
int houses(); // that stand, to 30
constexpr int allHouses = 30, grandPrize = 120'000;
/// In candy, of the next house; 0 when all stand.
int housePrice();

struct Street {
    int number;      // from 0
    int first, size; // of its houses
};
constexpr int streets = 6;
/// In which a house stands, or would stand.
Street streetOf(int house);

struct Built {
    bool done;               // false: there is too little candy
    std::vector<Item> goods; // for a finished street; the last one brings the grand prize, too
};
Built build();
/// When all thirty stand, and the player has seen it.
void beginNewTown();

// ---- The stash: what came out of the maze fills it, and makes the pack in it cheaper
constexpr int fullStash = 12;
int stashed();     // to that
int stashOnSale(); // the product; 0: it isn't sold yet
void buyStash();

} // namespace maze
