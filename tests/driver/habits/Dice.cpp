#include "Dice.h"

#include "../Hands.h"
#include "../Screen.h"
#include "engine/core/Log.h"
#include "player/ItemService.h"

namespace board {

void roll(Evening& player, const std::string& screen, GameItem dice, void (*hope)(Evening&)) {
    const std::string button = screen + "/roll_button";
    if (!screen::enabled(button) || player.mood == player.takes) return player.hands.wait(player.look);
    const int before = ItemService::AlgorithmCount(dice);
    hope(player);
    player.hammer(button);
    if (ItemService::AlgorithmCount(dice) < before - 1) throw Mistake("a hurried thumb throws twice");
    player.books.forget(); // there was nothing on that place, or the screen was still coming
}

void shop(Evening& player, const Sale& sale) {
    const std::string screen = player.inFront();
    if (player.sometimes(60)) return player.hammer(screen + "/close_button");
    const int pack = player.below(int(sale.products.size()));
    player.buy(screen + engine::format("/bundle%d/buy_button", pack + 1), sale.products[size_t(pack)].goods);
}

} // namespace board
