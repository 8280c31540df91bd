// What every item is, in one row each: how it looks, how its count is written, who counts it, how many a new
// player has.
#pragma once

#include <string>

#include "shell/GameItem.h"

/// X3
std::string inTimes(int count);

struct ItemRow {
    GameItem item;
    int layout;                                 // of its picture and count
    std::string (*words)(int count) = inTimes;  // how its count is written
    void (*add)(GameItem, int count) = nullptr; // who counts it; null: a feature does (Feature::items)
    int first = 0;                              // so many has a new player
};
/// Null for a number that no item has.
const ItemRow* itemRow(GameItem);

/// The count of an item that no feature counts.
int storedCount(GameItem);
