#include "games/dream/DreamDash.h"

#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "engine/core/Log.h"

namespace {

const std::string board = "LayerDreamDash/";

/// Whatever a pillow, a chest and the board may bring at once.
void hopeForAll(Evening& player) {
    const bool last = dream::opened() == dream::chests - 1;
    const int boards = last ? dream::prize() + 4500 + (dream::board() == dream::boards - 1 ? dream::grandPrize : 0) : 0;
    Books::Changes brings{{item::coins, 6500 + boards}};
    for (int id = item::joker; id <= item::twoJokers; id++) brings.push_back({id, 4});
    player.books.hope("a throw", brings);
}

void play(Evening& player) {
    if (screen::seen(board + "show"))
        return player.sometimes(50) ? player.hands.tap({640, 360}) : player.hands.wait(player.look); // can't wait
    if (player.sometimes(10)) return player.hammer(board + "close_button");
    if (player.sometimes(5)) return player.hammer(board + "shop_button");
    if (!screen::seen(board + "roll_button"))
        return player.hammer(board + (player.sometimes(30) ? "play_button" : "close_button"));
    if (!screen::enabled(board + "roll_button")) return player.hands.wait(player.look);
    const int before = dream::dice(), throws = dream::throws();
    hopeForAll(player);
    player.hammer(board + "roll_button");
    if (dream::throws() > throws + 1 || dream::dice() < before - 1) throw Mistake("a hurried thumb throws twice");
    player.books.forget(); // it was a plain pillow, or the board was still coming
}

void climb(Evening& player) {
    if (player.sometimes(40)) return player.hammer("LayerDreamWay/close_button");
    if (player.sometimes(50)) return player.hammer("LayerDreamWay/play_button");
    player.hammer(engine::format("LayerDreamWay/way_board%d", 1 + player.below(dream::boards)));
}

void shop(Evening& player) {
    if (player.sometimes(60)) return player.hammer("LayerDreamShop/close_button");
    const int pack = player.below(3);
    player.buy(engine::format("LayerDreamShop/bundle%d/buy_button", pack + 1),
               dreamDash.sales[0].products[size_t(pack)].goods);
}

const Habit ring{"LayerDreamDash", play};
const Habit way{"LayerDreamWay", climb};
const Habit stall{"LayerDreamShop", shop};

} // namespace
