#include "games/town/DiceTown.h"

#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "engine/core/Log.h"

namespace {

const std::string board = "LayerDiceTown/";

/// Whatever lies on the squares.
void hopeForSquare(Evening& player) {
    player.books.hope("a throw", {{item::coins, 1500}, {item::lightning, 1}, {item::joker, 1}, {item::fiveCards, 1}});
}

void hopeForNeighbors(Evening& player) {
    Books::Changes brings{{item::coins, 2000}};
    for (int id = item::joker; id < item::twoJokers; id++) brings.push_back({id, 1});
    player.books.hope("a house", brings);
}

void play(Evening& player) {
    if (screen::seen(board + "show"))
        return player.sometimes(50) ? player.hands.tap({640, 360}) : player.hands.wait(player.look); // can't wait
    if (player.sometimes(10)) return player.hammer(board + "close_button");
    if (player.sometimes(5)) return player.hammer(board + "shop_button");
    if (screen::seen(board + "build_button")) {
        const int before = town::built();
        hopeForNeighbors(player);
        player.hammer(board + "build_button");
        if (town::built() > before + 1) throw Mistake("a hurried thumb builds two houses");
    } else if (screen::seen(board + "roll_button")) {
        if (!screen::enabled(board + "roll_button")) return player.hands.wait(player.look);
        const int before = town::dice();
        hopeForSquare(player);
        player.hammer(board + "roll_button");
        if (town::dice() < before - 1) throw Mistake("a hurried thumb throws twice");
    } else {
        player.hammer(board + (player.sometimes(30) ? "play_button" : "close_button"));
    }
    player.books.forget(); // it was a plain square, or the town was still coming
}

void unwrap(Evening& player) {
    if (!town::picksLeft()) return player.hammer("LayerTownPresents/action_button");
    const int box = player.below(town::boxes);
    Books::Changes brings;
    if (!town::isOpen(box)) player.books.gets(town::present(box), brings);
    if (!brings.empty()) player.books.expect("a present", brings);
    player.hammer(engine::format("LayerTownPresents/part%d", box + 1));
    player.books.forget(); // it was still coming
}

void collect(Evening& player) {
    player.books.expect("the grand prize", {{item::coins, town::grandPrize()}});
    player.hammer("LayerTownComplete/action_button");
    player.books.forget();
}

void shop(Evening& player) {
    if (player.sometimes(60)) return player.hammer("LayerTownShop/close_button");
    const int pack = player.below(3);
    player.buy(engine::format("LayerTownShop/bundle%d/buy_button", pack + 1),
               diceTown.sales[0].products[size_t(pack)].goods);
}

const Habit island{"LayerDiceTown", play};
const Habit presents{"LayerTownPresents", unwrap};
const Habit allBuilt{"LayerTownComplete", collect};
const Habit stall{"LayerTownShop", shop};

} // namespace
