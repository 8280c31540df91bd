// The two chests that fill at home while the player wins: one with stars, one with levels. Rules only; no node.
#pragma once

#include <array>
#include <optional>

#include "Young/Settings.h"
#include "shell/GameItem.h"

/// The three cards of an opened chest: coins, one thing to play with, coins.
using ChestPrize = std::array<Item, 3>;

struct FillingChest {
    static FillingChest stars, levels;

    const char* kind;    // its pictures and layouts begin with it
    const char* changed; // the event that tells its icon
    GameItem cut;        // lowers the goal for good, by so many percent
    int (*goal)();
    bool keepsRest; // what lies above the goal counts for the next one
    StoredNumber count, openedOnce;
    int gained = 0; // with the last change

    int needed() const;
    bool full() const { return count.get() >= needed(); }
    /// Never below none, nor above the goal.
    void change(int by);
    /// Empties a full one and pays the player. Nothing while it isn't full.
    std::optional<ChestPrize> open();
};
