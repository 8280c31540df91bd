// What the panda maze brings to the screens that all features share.
#include "games/maze/Maze.h"
#include "games/maze/MazeScreen.h"
#include "games/maze/MazeState.h"
#include "games/maze/PandaMaze.h"
#include "made/texts/features/panda_maze.h"

using namespace item;
using namespace maze;

namespace {

const std::vector<Item> stashPack{{coins, 20'000}, {fiveCards, 2}, {item::pandaMaze, 80}};

/// The maze shows that, and so does the stash itself, which is still open.
void emptyStash(const Product&) {
    kept::stash.set(0);
    engine::events::post(kept::tickets.changed);
}

} // namespace

const Feature pandaMaze{
    .name = {txt::panda_maze::panda_maze},
    .sign = "panda_maze",
    .run = {.type = EActivitiesType::pandaMaze, .lasts = 9 * EventRun::day, .begins = maze::begin, .ends = maze::end},
    .tickets = held<kept::tickets>(item::pandaMaze, Plays::each<price>),
    .icons = {{.turn = 20, .press = OfficePandaMaze::open, .teach = OfficePandaMaze::teachIcon, .teachTurn = 18}},
    .items = {counted<kept::steps>(mazeMoves), counted<kept::pumpkins>(pumpkin), counted<kept::candy>(item::candy)},
    .sales = {{.products = {{66, {{item::pandaMaze, 40}, {coins, 7500}}},
                            {67, {{item::pandaMaze, 80}, {coins, 15'000}, {fiveCards, 1}}},
                            {68, {{item::pandaMaze, 130}, {coins, 30'000}, {fiveCards, 2}, {undo, 1}}},
                            {69, {{item::pandaMaze, 250}, {coins, 52'500}, {fiveCards, 3}, {undo, 1}}}}},
              {.products = {{70, stashPack}, {71, stashPack}}, .paid = emptyStash}},
};
