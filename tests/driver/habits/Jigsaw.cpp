#include "games/jigsaw/Jigsaw.h"

#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "engine/core/Log.h"

namespace {

const std::string board = "LayerJigsaw/";

/// A face's prize, or what a chest holds that the next piece may open.
void hopeForThrow(Evening& player) {
    Books::Changes best{{item::coins, 2000}, {item::lightning, 1}, {item::wand, 1}, {item::twoJokers, 1}};
    for (int chest = 0; chest < puzzle::chests; chest++)
        if (puzzle::goal(puzzle::picture(), chest) == puzzle::found() + 1)
            for (const Item& each : puzzle::inside(puzzle::picture(), chest)) player.books.gets(each, best);
    player.books.hope("a throw", best);
}

void play(Evening& player) {
    if (screen::seen(board + "show"))
        return player.sometimes(50) ? player.hands.tap({640, 360}) : player.hands.wait(player.look);
    if (player.sometimes(10)) return player.hammer(board + "close_button");
    if (player.sometimes(10)) return player.hammer(board + (player.sometimes(50) ? "next_page" : "last_page"));
    if (!screen::enabled(board + "roll_button"))
        return player.sometimes(20) ? player.hammer(board + "close_button") : player.hands.wait(player.look);
    const int before = puzzle::dice();
    hopeForThrow(player);
    player.hammer(board + "roll_button");
    if (puzzle::dice() < before - 1) throw Mistake("a hurried thumb throws twice");
    player.books.forget(); // it was a piece, or the board was still coming
}

void shop(Evening& player) {
    if (player.sometimes(60)) return player.hammer("LayerJigsawShop/close_button");
    const int pack = player.below(3);
    player.buy(engine::format("LayerJigsawShop/bundle%d/buy_button", pack + 1),
               jigsaw.sales.front().products[size_t(pack)].goods);
}

const Habit table{"LayerJigsaw", play};
const Habit stall{"LayerJigsawShop", shop};
const LessonHabit firstThrow{[](Evening& player) {
    if (screen::seen("LayerJigsaw")) hopeForThrow(player);
}};

} // namespace
