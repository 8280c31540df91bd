#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "engine/core/Log.h"

namespace {

/// The days that are taken say no amount; the first one that does is today's.
void collect(Evening& player) {
    if (screen::seen("LayerDeskHarvest/action_button")) {
        int day = 1;
        while (!screen::seen(engine::format("LayerDeskHarvest/day%d/amount", day))) day++;
        const std::string today = engine::format("LayerDeskHarvest/day%d/", day);
        const int coins = screen::number(screen::words(screen::find(today + "amount")));
        const int boosters = screen::seen(today + "pays2") ? 2 : screen::seen(today + "pays1") ? 1 : 0;
        const int before = player.books.owned()[item::coins];
        player.books.hope("a day", {{item::coins, coins}, {item::lightning, boosters}, {item::wand, boosters}});
        player.hammer("LayerDeskHarvest/action_button");
        player.books.settle();
        if (player.books.owned()[item::coins] < before + coins) throw Mistake("a day that doesn't pay what it says");
        return;
    }
    if (player.sometimes(50)) player.hands.tap({float(200 + player.below(800)), 500}); // hurries it
    player.hands.wait(player.look);
}

const Habit garden{"LayerDeskHarvest", collect};

} // namespace
