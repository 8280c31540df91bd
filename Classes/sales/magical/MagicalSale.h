// The magical sale: a great chest under four sleeping stars. After a won level the player comes back and sees one light
// up, which makes the treasure larger; when all four shine, it can be bought.
//
// Here are the rules. The screen only plays what has happened when it opens.
#pragma once

#include "shell/Feature.h"

extern const Feature magicalSale;

namespace magical {

constexpr int product = 30, stars = 4;
constexpr const char* changed = "magical_sale_changed";

/// A new sale.
void reset();

/// How many shine.
int rewardWrite_ahead();
/// Levels that have been won since the last one lit up.
int tempParserCount();
void levelWon(const WonLevel&);
/// One more lights up, if a level has been won for it.
bool lightUp();

/// What so many stars add to the treasure, in percent, and the coins in it then.
int bonus(int shining);
int coins(int shining);
/// What lies there beside the coins.
std::vector<Item> extras();

/// All of it.
std::vector<Item> goods();
/// Asks the phone's shop for the treasure, when all stars shine.
void buy();
/// The sale begins anew.
void paid(const Product&);

/// After every three levels, as long as the player hasn't come to a star on their own.
bool HoorayShow();
void OdrShowed();

} // namespace magical
