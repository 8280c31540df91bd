// What the player does on every board with dice, and in its shop.
#pragma once

#include <utility>

#include "../Evening.h"
#include "player/Rewards.h"
#include "shell/Feature.h"

namespace board {

/// As soon as the button is there. A hurried thumb throws once; `hope` tells the books what that may bring.
void roll(Evening&, const std::string& screen, GameItem dice, void (*hope)(Evening&));
/// Packs side by side. Most only look.
void shop(Evening&, const Sale&);

/// A prize that the player has won and not seen yet, which `due` tells, comes when they see it. (At the end of the run
/// it comes home: see PaidPasses.cpp.)
template <int (*due)()>
Books::Changes whenSeen(const Books&, bool) {
    static int waits = 0;
    static size_t home = 0;
    const int prize = std::exchange(waits, due());
    const bool came = std::exchange(home, allThatCame().size()) != allThatCame().size();
    if (!prize || waits || came) return {};
    return {{item::coins, prize}};
}

} // namespace board
