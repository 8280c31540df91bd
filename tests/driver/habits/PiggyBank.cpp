#include "sales/piggy/PiggyBank.h"

#include "../Evening.h"
#include "../Screen.h"

namespace {

void look(Evening& player) {
    if (player.sometimes(20)) return player.hammer("LayerPiggyBank/help_button");
    if (player.sometimes(50) || !screen::enabled("LayerPiggyBank/buy_button"))
        return player.hammer("LayerPiggyBank/close_button");
    player.buy("LayerPiggyBank/buy_button", {{item::coins, piggy::count()}});
}

const Habit piggyBank{"LayerPiggyBank", look};

} // namespace
