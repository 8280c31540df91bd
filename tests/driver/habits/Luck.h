// What chance may bring, for Books::hope.
#pragma once

#include "../Books.h"

/// At most so many coins, and so many of any booster.
inline Books::Changes anything(int coins, int boosters) {
    Books::Changes best{{item::coins, coins}};
    for (int booster = item::joker; booster <= item::twoJokers; booster++) best.push_back({booster, boosters});
    return best;
}
