// Wonder deals: a road along which deals wait, one behind the other. Most are free, some are sold; each opens the next.
//
// Here are the rules. Whoever takes a deal has its goods, and stands before the next one, in the same frame.
#pragma once

#include "shell/Feature.h"

extern const Feature wonderDeals;

namespace wonder {

constexpr const char* changed = "wonder_deals_changed"; // the next deal is open

/// A new run.
void begin();

constexpr int product = 46;
struct Deal {
    int product; // 0: free
    std::vector<Item> goods;
};
/// The road goes on for ever.
Deal deal(int place);
constexpr int firstSold = 4; // the place of the first that is
/// The place of the deal that is open.
int first();
/// It is free, and lies behind one that was paid for: so it stays open in the next run.
bool waits();

/// Credits the open deal, if it is free, and gives its goods.
std::vector<Item> take();
/// Asks the phone's shop for the open deal.
void buy();
void paid(const Product&);

bool HoorayShow();
void OdrShowed();

} // namespace wonder
