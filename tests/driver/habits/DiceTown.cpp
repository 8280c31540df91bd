#include "games/town/DiceTown.h"

#include "../Hands.h"
#include "../Screen.h"
#include "Dice.h"
#include "engine/core/Log.h"

namespace {

const std::string island = "LayerDiceTown";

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
    if (player.sometimes(10)) return player.hammer(island + "/close_button");
    if (player.sometimes(5)) return player.hammer(island + "/shop_button");
    if (screen::seen(island + "/roll_button")) return board::roll(player, island, item::monopolyDice, hopeForSquare);
    if (!screen::seen(island + "/build_button"))
        return player.hammer(island + (player.sometimes(30) ? "/play_button" : "/close_button"));
    const int before = town::built();
    hopeForNeighbors(player);
    player.hammer(island + "/build_button");
    if (town::built() > before + 1) throw Mistake("a hurried thumb builds two houses");
    player.books.forget(); // the town was still coming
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

int grandPrize() {
    return town::isComplete() ? town::grandPrize() : 0;
}

const Habit squares{"LayerDiceTown", play};
const Habit presents{"LayerTownPresents", unwrap};
const Habit stall{"LayerTownShop", [](Evening& player) { board::shop(player, diceTown.sales[0]); }};
const WinHabit lastPrize{board::whenSeen<grandPrize>};
const EndHabit allBuilt{{.event = FeatureId::monopoly,
                         .stored = {"monopoly_finish_count 12"},
                         .takes = {"wait 2", "tap LayerTownComplete/action_button"}}};
const EndHabit wrapped{{.event = FeatureId::monopoly,
                        .stored = {"monopoly_presents \"11*2000*0*11*2000*0*11*2000*0*11*2000*0\""},
                        .takes = {"tap LayerTownPresents/part1", "tap LayerTownPresents/part2",
                                  "tap LayerTownPresents/part3", "tap LayerTownPresents/action_button"}}};

} // namespace
