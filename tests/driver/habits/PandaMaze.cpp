#include "games/maze/PandaMaze.h"

#include "../Hands.h"
#include "../Screen.h"
#include "Dice.h"
#include "engine/core/Log.h"
#include "games/maze/MazeState.h"

namespace {

namespace kept = maze::kept;

const std::string hedges = "LayerPandaMaze/";

/// Hops to any open cell; where there's a wall, nothing happens.
void hop(Evening& player) {
    std::vector<int> open;
    const auto covers = kept::covers.all();
    for (int cell = 0; cell < maze::cells; cell++)
        if (covers[size_t(cell)]) open.push_back(cell);
    const int steps = kept::steps.get();
    const std::string cell = engine::format("cell%d", open[size_t(player.below(int(open.size())))]);
    player.hammer(hedges + cell);
    if (kept::steps.get() < steps - 1) throw Mistake("a hurried thumb hops twice");
}

void wander(Evening& player) {
    if (player.sometimes(4)) return player.hammer(hedges + "close_button");
    if (player.sometimes(player.mood == player.plays ? 4 : 40)) return player.hammer(hedges + "town_button");
    if (player.sometimes(2)) return player.hammer(hedges + "stash_button");
    if (player.sometimes(2)) return player.hammer(hedges + "shop_button");
    if (maze::pumpkins() && player.sometimes(20)) {
        player.books.hope("a pumpkin", {{item::coins, 500},
                                        {item::fiveCards, 1},
                                        {item::undo, 1},
                                        {item::lightning, 1},
                                        {item::wand, 1},
                                        {item::dice, 1},
                                        {item::twoJokers, 1}});
        player.tap(hedges + "pumpkin_button");
        return player.hands.wait(player.look);
    }
    if (screen::seen(hedges + "start_page")) return player.hammer(hedges + "start_button"); // or to the shop
    hop(player);
}

Books::Changes allFound(const Books& books) {
    Books::Changes all;
    for (int place = 0; place < maze::places; place++)
        if (const int count = kept::foundCount.get(place)) books.gets({GameItem(kept::found.get(place)), count}, all);
    return all;
}

/// What was found belongs to the player with this press.
void leaveMaze(Evening& player) {
    const bool last = !screen::seen("LayerMazeSolved/action_button");
    if (!last && player.sometimes(70)) return player.hammer("LayerMazeSolved/next_button");
    const auto brings = allFound(player.books);
    if (!brings.empty()) player.books.expect("what lay in the maze", brings);
    player.hammer(last ? "LayerMazeSolved/next_button" : "LayerMazeSolved/action_button");
    player.books.settle();
}

void outOfSteps(Evening& player) {
    const int choice = player.below(3);
    const char* const buttons[] = {"steps_button", "give_up_button", "close_button"};
    player.hammer(std::string("LayerMazeStuck/") + buttons[choice]);
}

void openPumpkins(Evening& player) {
    player.books.forget(); // it was all candy
    player.hammer("LayerPandaMazePumpkin/action_button");
}

void build(Evening& player) {
    if (maze::candy() < maze::housePrice() || player.sometimes(20)) return player.hammer("LayerPandaTown/close_button");
    const int house = maze::houses();
    const auto [number, first, size] = maze::streetOf(house);
    if (house + 1 == first + size) {
        Books::Changes best{{item::coins, 5000 + (house + 1 == maze::allHouses ? maze::grandPrize : 0)}};
        for (int thing = item::joker; thing <= item::twoJokers; thing++) best.push_back({thing, 1});
        player.books.hope("a finished street", best);
    }
    player.hammer("LayerPandaTown/action_button");
    if (maze::houses() > house + 1) throw Mistake("a hurried thumb builds two houses");
    player.books.forget(); // the button was still at rest
    player.hands.wait(1);
}

void stash(Evening& player) {
    if (!maze::stashOnSale() || player.sometimes(50)) return player.hammer("LayerPumpkinStash/close_button");
    player.buy("LayerPumpkinStash/buy_button", pandaMaze.sales[1].products[0].goods);
}

const Habit garden{"LayerPandaMaze", wander};
const Habit exitFound{"LayerMazeSolved", leaveMaze};
const Habit stuck{"LayerMazeStuck", outOfSteps};
const Habit pumpkin{"LayerPandaMazePumpkin", openPumpkins};
const Habit town{"LayerPandaTown", build};
const Habit tickets{"LayerMazeShop", [](Evening& player) { board::shop(player, pandaMaze.sales[0]); }};
const Habit pack{"LayerPumpkinStash", stash};
const EndHabit outside{
    {.event = FeatureId::pandaMaze,
     .stored =
         {"panda_maze_config \"400*1*1*1*8*1*1*8*11*3*2*-1*-1*-1*2500*3*1*0*0*0*0*10*0*0*0*7*0*0*0*0*0*0*0*0*0*0*1*1*"
          "0*0*1*1*1*1*1*1*1*1*2\""},
     .takes = {"tap LayerMazeSolved/action_button"}}};

} // namespace
