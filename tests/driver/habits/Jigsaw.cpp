#include "games/jigsaw/Jigsaw.h"

#include "../Screen.h"
#include "Dice.h"

namespace {

const std::string desk = "LayerJigsaw";

/// A face's prize, or what a chest holds that the next piece may open.
void hopeForThrow(Evening& player) {
    Books::Changes best{{item::coins, 2000}, {item::lightning, 1}, {item::wand, 1}, {item::twoJokers, 1}};
    for (int chest = 0; chest < puzzle::chests; chest++)
        if (puzzle::goal(puzzle::picture(), chest) == puzzle::found() + 1)
            for (const Item& each : puzzle::inside(puzzle::picture(), chest)) player.books.gets(each, best);
    player.books.hope("a throw", best);
}

void play(Evening& player) {
    if (player.sometimes(10)) return player.hammer(desk + "/close_button");
    if (player.sometimes(10)) return player.hammer(desk + (player.sometimes(50) ? "/next_page" : "/last_page"));
    board::roll(player, desk, item::jigsawDice, hopeForThrow);
}

const Habit table{"LayerJigsaw", play};
const Habit stall{"LayerJigsawShop", [](Evening& player) { board::shop(player, jigsaw.sales[0]); }};
const LessonHabit firstThrow{[](Evening& player) {
    if (screen::seen("LayerJigsaw")) hopeForThrow(player);
}};
const EndHabit lastPiece{
    {.event = FeatureId::jigsaw,
     .stored = {"jigsaw_config \"27*0*1*0*0*9*1*1*1*1*1*1*1*1*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0*0\""},
     .comes = {"tap LayerJigsaw/roll_button"}}};

} // namespace
