// A board is done: its grand prize, which some count before the player's eyes. They have got it in this frame; the
// button sends it to the purse, and then comes what follows:
//
//     showGrandPrize(*parent(),
//                    {.name = "LayerTownComplete", .layout = res::town_complete_popup, .title = txt::congratulations,
//                     .message = txt::all_done, .button = txt::town_collect, .coins = town::collect()},
//                    [this] { begin(); });
#pragma once

#include <functional>

#include "Young/Sound.h"
#include "engine/core/Node.h"
#include "shell/Words.h"

struct GrandPrize {
    const char* name; // as it stands over the board
    int layout;       // with title, message, amount and action_button
    Words title, message, button;
    int coins;
    int bonus = 0; // of them, won on the way: it comes on top of the others
    bool counts = true;
    engine::Seconds flies = 0; // to the purse, before the next thing comes
    const char* sound = "quillmoor_cro_board";
    const char* taken = sounds::click; // ... and as the button is pressed
};
void showGrandPrize(engine::Node& over, const GrandPrize&, std::function<void()> then);
