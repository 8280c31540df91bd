// What the merge board sells for coins and rubies. What costs real money stands in MergeFeature.cpp.
#pragma once

#include <vector>

#include "merge/rules/MergeItems.h"

namespace merge::market {

// ---- Chests
constexpr int chestPrice = 4000;
/// One plain chest, for coins; false when there are too few.
bool buyChest();
/// The day's offer stands for a day, and comes back a day later; 0 while there is none.
int offerSecondsLeft();

// ---- The ruby market: eight things, others every six hours
enum class Currency { free, coins, rubies };
struct Offer {
    MergeItemData item;
    int left;    // so many can be bought
    int percent; // of the full price; 0: no discount
    Currency currency;
    int fullPrice;
    int price() const { return percent ? int((long long)fullPrice * percent / 100) : fullPrice; }
};
std::vector<Offer> offers();
int secondsLeft();

/// It waits for room on the board then, and all equal offers become fewer. False when it is sold out or too dear.
bool buy(int offer);

/// How far the player has come in its lesson.
int lesson();
void setLesson(int step);

constexpr int renewPrice = 20; // rubies
bool renew();

} // namespace merge::market
