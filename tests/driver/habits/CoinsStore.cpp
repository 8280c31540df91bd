#include "../Evening.h"
#include "../Screen.h"

namespace {

void look(Evening& player) {
    if (player.sometimes(50) || !screen::seen("LayerStoreCoins/part1"))
        return player.hammer("LayerStoreCoins/close_button");
    const int coins = screen::number(screen::words(screen::find("LayerStoreCoins/part1/amount")));
    player.buy("LayerStoreCoins/part1/buy_button", {{item::coins, coins}});
}

const Habit store{"LayerStoreCoins", look};

} // namespace
