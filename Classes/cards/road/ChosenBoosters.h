// The boosters, GameItem 3 to 6, that the player takes into the next attempt. The popup before a level has them chosen;
// the card table uses them up.
#pragma once

#include <array>
#include <cstddef>
#include <vector>

#include "shell/GameItem.h"

struct ChosenBoosters {
    static inline std::array<bool, 4> isSelect{}; // by booster, less 3
    static inline int videoFinalBooster = -1;     // one that a video has brought, or -1

    static bool& selected(GameItem booster) { return isSelect[size_t(booster - item::lightning)]; }
    static void clear();
    /// The player has pressed play: what is free now costs nothing, though its time may end before the cards lie.
    static void begin();
    /// Hands them over and pays for them: those free for a while cost nothing.
    static std::vector<int> take();

private:
    static inline std::array<bool, 4> free{};
};
