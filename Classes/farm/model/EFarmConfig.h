// Where the farm's numbers stand in their stored list. Only the rules beside this file look here.
#pragma once

#include "Young/StarList.h"
#include "farm/model/FarmTables.h"

enum EFarmConfig {
    FarmLevel = 0,
    FarmExp = 1,
    FarmCash = 2,
    BarnLevel = 3,
    FactoryBase = 4, // blocks of 18, see below
    BarnItemBase = 149,
    OrderBase = 174, // blocks of 15: n, n times product and count, m, m times item and count
    OrderPortraitBase = 220,
    ProductUnlockBase = 223,
    farmSlots = 248
};

constexpr int orderBlock = 15;

/// The places of factory f's numbers.
struct FactorySlots {
    int base;
    explicit FactorySlots(FarmFactoryType f) : base(FactoryBase + 18 * f) {}
    int built() const { return base; }
    int queue(int place) const { return base + 1 + place; }
    int start() const { return base + 6; } // of the first product in the queue, by the game clock; below 1: not started
    int shelf(int place) const { return base + 7 + place; }
    int queueSize() const { return base + 13; }
};

/// The stored list. Who has no farm yet gets a new one.
StarList& farmState();
/// Adds to a number that never falls below 0.
void addToFarm(int slot, int by);
FarmProductType productAt(int slot);
