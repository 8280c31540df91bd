// The farm's rule book: what its eight factories make, what a level brings, what the barn holds, what orders pay with.
//
// Factory f makes products 3f, 3f + 1 and 3f + 2. The first of them is known from the start, the others come with the
// farm's levels. Levels count from 0 here; players see one more.
#pragma once

#include <algorithm>
#include <iterator>

#include "shell/GameItem.h"

using FarmFactoryType = int; // 0 to 7
using FarmProductType = int; // 0 to 23, or noProduct
constexpr FarmProductType noProduct = -1;

namespace farm {

constexpr int factories = 8, products = 24, productsEach = 3;
constexpr int queueSlots = 5, firstQueueSlots = 2, shelfSlots = 6;
constexpr int orders = 3, portraits = 15;
constexpr int firstCash = 100;

// ---- Products

struct Product {
    int minutes, cash;     // to make one
    int experience, coins; // for each one that an order asks for
    const char* picture;
};
constexpr Product productTable[products] = {
    {10, 10, 8, 1500, "review/top/keep_divide.png"},         {20, 20, 16, 3000, "review/top/keep_manipulator.png"},
    {30, 30, 60, 3000, "review/top/keep_environment.png"},

    {15, 15, 30, 2300, "review/top/keep_off.png"},           {30, 30, 60, 4500, "review/top/keep_assignment.png"},
    {55, 60, 120, 8460, "review/top/keep_mangled.png"},

    {20, 20, 40, 3000, "review/top/keep_postcard.png"},      {40, 40, 80, 5800, "review/top/keep_pen.png"},
    {75, 90, 180, 11800, "review/top/keep_serial.png"},

    {25, 25, 50, 3750, "review/top/keep_unboxing.png"},      {55, 60, 120, 8460, "review/top/keep_sibling.png"},
    {90, 120, 240, 15000, "review/top/keep_illinois.png"},

    {30, 30, 60, 3000, "review/top/keep_cinema.png"},        {75, 90, 180, 11800, "review/top/keep_deallocate.png"},
    {115, 180, 360, 12000, "review/top/keep_education.png"},

    {40, 40, 80, 4000, "review/top/keep_kite.png"},          {80, 100, 200, 8500, "review/top/keep_man.png"},
    {130, 240, 480, 14500, "review/top/keep_trace.png"},

    {50, 50, 100, 7200, "review/top/keep_nut.png"},          {95, 120, 240, 14760, "review/top/keep_reef.png"},
    {150, 300, 600, 26100, "review/top/keep_vendor.png"},

    {42, 25, 100, 9200, "review/top/keep_relax.png"},        {60, 40, 240, 18760, "review/top/keep_refactoring.png"},
    {70, 75, 600, 36100, "review/top/keep_spread.png"},
};
constexpr bool isProduct(int p) {
    return p >= 0 && p < products;
}
constexpr bool isFactory(int f) {
    return f >= 0 && f < factories;
}

// ---- Factories

struct Factory {
    int slotPrice[queueSlots - firstQueueSlots]; // farm cash for the third, fourth and fifth place in the queue
    const char* picture;
};
constexpr Factory factoryTable[factories] = {
    {{50, 100, 200}, "review/mother/keep_dinosaur.png"},      {{120, 300, 600}, "review/mother/keep_hash.png"},
    {{200, 500, 1000}, "review/mother/keep_ocean.png"},       {{300, 800, 1500}, "review/mother/keep_farm.png"},
    {{500, 1000, 2000}, "review/mother/keep_range.png"},      {{600, 1200, 2500}, "review/mother/keep_tonight.png"},
    {{600, 1200, 2500}, "review/mother/keep_programmer.png"}, {{600, 1200, 2500}, "review/mother/keep_allocate.png"},
};

// ---- Levels

/// What it takes to finish a level. It falls once, from 5,000 to 4,000 at level 19, and climbs on from there.
constexpr int experienceFor(int level) {
    constexpr int first[] = {20,  100,  300,  500,  540,  600,  640,  700,  720, 800,
                             840, 1080, 1400, 2000, 2500, 3000, 3500, 4000, 5000};
    constexpr int known = int(std::size(first));
    return level < known ? first[std::max(level, 0)] : 5000 + 500 * (level - 21);
}

struct LevelReward {
    int coins, cash;
    FarmProductType product; // that factories can make from now on
};
/// For leaving level 0, 1 ... The last row holds for all further levels.
constexpr LevelReward levelRewards[] = {
    {1000, 10, 1},  {1100, 11, 2},  {1200, 12, 4},  {1300, 13, 5},  {1400, 14, 7},         {1500, 15, 8},
    {1600, 16, 10}, {1700, 17, 11}, {1800, 18, 13}, {1900, 19, 14}, {2000, 20, 16},        {2000, 21, 17},
    {2000, 22, 19}, {2000, 23, 20}, {2000, 24, 22}, {2000, 25, 23}, {2500, 25, noProduct},
};
constexpr const LevelReward& rewardForLeaving(int level) {
    return levelRewards[std::clamp(level, 0, int(std::size(levelRewards)) - 1)];
}
/// The level, as players count, that brings a product; 1 for those known from the start.
constexpr int levelThatBrings(FarmProductType product) {
    for (int left = 0; left < int(std::size(levelRewards)); left++)
        if (levelRewards[left].product == product) return left + 2;
    return 1;
}

// ---- The barn. A new one has size 1; each size holds five products more than the one before

constexpr int barnHolds(int size) {
    return 15 + 5 * size;
}
/// Farm cash for the next size. The first step is the great one.
constexpr int barnPrice(int upgradesSoFar) {
    const int n = upgradesSoFar;
    return n < 1 ? 1000 : n < 6 ? 200 + 40 * n : std::min(50 * (n + 3), 1150);
}

// ---- Orders

struct OrderBooster {
    Item item;
    int price; // what the order pays less for it, in coins
};
constexpr OrderBooster orderBoosters[] = {
    {{item::fiveCards, 1}, 6000},     {{item::joker, 1}, 7500},
    {{item::twoJokers, 1}, 7500},     {{item::lightning, 1}, 6000},
    {{item::mergeChest, 1}, 4000},    {{item::wand, 1}, 7500},
    {{item::dice, 1}, 7500},          {{item::wandTime, 10}, 7500},
    {{item::lightningTime, 8}, 7500}, {{item::diceTime, 8}, 7500},
    {{item::twoJokersTime, 8}, 7500}, {{item::livesTime, 20}, 7500},
    {{item::undo, 5}, 7500},          {{GameItem(item::mergeChest + 1), 1}, 15000},
};
/// Another order in place of one that the player doesn't like.
constexpr int otherOrderPrice = 2000; // coins

} // namespace farm
