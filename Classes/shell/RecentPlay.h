// What card levels and result screens remember about the player's recent play.
#pragma once

#include "Young/StarList.h"
#include "shell/UiThemeSkins.h"

enum class EGameConfig {
    winStreak,         // wins in a row above level 25
    carriedDifficulty, // percent that the level's adjustment applied, -100 for none
    lastWinTime,       // game clock; 0 before the first win
    tries,             // starts of the current level
    failures,          // losses in a row above level 25
    count
};

struct GameConfig {
    static int get(EGameConfig which) { return configs.get(int(which)); }
    static void set(EGameConfig which, int value) { configs.set(int(which), value); }
    static void change(EGameConfig which, int by) { configs.change(int(which), by); }
    static void reset() { configs.reset(); }

    static constexpr int often = 99'999;
    static inline StarList configs{"game_config", {{0, often}, {-100, 60}, {}, {0, often}, {0, often}}};
    static constexpr int& ui_theme = UiThemeSkins::theme;
    static inline int card_theme = 1;
};
