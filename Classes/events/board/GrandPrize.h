// A board is done: its grand prize. The button takes it, and what follows comes when the coins are on their way:
//
//     showGrandPrize(*parent(),
//                    {.name = "LayerTownComplete", .layout = res::town_complete_popup, .title = txt::congratulations,
//                     .message = txt::all_done, .button = txt::town_collect, .coins = town::grandPrize(),
//                     .collect = town::collect},
//                    [this] { begin(); });
//
// `collect` credits the coins, begins the next round in the same frame, and gives their sum; 0 when it was taken
// before.
#pragma once

#include <functional>

#include "engine/core/Node.h"
#include "shell/Words.h"

struct GrandPrize {
    const char* name; // as it stands over the board
    int layout;       // with title, message, amount and action_button
    Words title, message, button;
    int coins;
    int (*collect)();
    const char* sound = "quillmoor_cro_board";
};
void showGrandPrize(engine::Node& over, const GrandPrize&, std::function<void()> then);
