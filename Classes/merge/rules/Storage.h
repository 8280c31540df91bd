// The storage: things lie here with all that belongs to them, until the board has room again. More places are for sale.
#pragma once

#include "merge/rules/MergeBoard.h"

namespace merge::storage {

constexpr int most = 100; // places
constexpr const char* changed = "merge_storage_count_changed";

int places();
Thing at(int place);
int used();
inline bool isFull() {
    return used() == places();
}

// ---- For orders and buildings, which take from the board and from here
int atHand(MergeItemData);
/// Uses one up, from the board if there is one; false when there is none at all.
bool use(MergeItemData);

/// From the board. False when there is no room, and for what floats in a bubble.
bool putIn(int cell);
/// Back to the board; gives the cell, or `nowhere` when none is free.
int takeOut(int place);
/// In coins, for the next place; 0 when there are no more.
int price();
/// False when there are too few coins: the coins store is open then. Or no more places.
bool buy();

void reset();

} // namespace merge::storage
