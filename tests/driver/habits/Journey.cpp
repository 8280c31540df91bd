#include "games/journey/Journey.h"

#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "engine/core/Log.h"

namespace {

const std::string board = "LayerAsiaJourney/", site = "LayerAsiaJourneyBuild/";

void throwDie(Evening& player, const std::string& screen) {
    const int before = journey::dice();
    player.hammer(screen + "roll_button");
    if (journey::dice() < before - 1) throw Mistake("a hurried thumb throws twice");
    player.books.forget(); // there was nothing on that stone, or the screen was still coming
}

/// Coins, once more where a balloon lands, and whatever is in a chest.
void hopeForWalk(Evening& player) {
    if (!screen::seen(board + "roll_button")) return;
    player.books.hope(
        "a walk", {{item::coins, 2000}, {item::lightning, 2}, {item::twoJokers, 2}, {item::joker, 1}, {item::dice, 2}});
}

/// Some wait, some can't, some go, and some look around. True when the player has done something.
bool looksAround(Evening& player, const std::string& screen) {
    if (screen::seen(screen + "show")) {
        player.sometimes(50) ? player.hands.tap({640, 360}) : player.hands.wait(player.look);
        return true;
    }
    for (const char* const other : {"close_button", "task_button", "more_button"}) {
        if (!player.sometimes(6)) continue;
        player.hammer(screen + other);
        return true;
    }
    return false;
}

void walk(Evening& player) {
    if (looksAround(player, board)) return;
    if (screen::seen(board + "build_button")) return player.hammer(board + "build_button");
    if (!screen::seen(board + "roll_button")) return player.hammer(board + "close_button");
    if (!screen::enabled(board + "roll_button")) return player.hands.wait(player.look);
    hopeForWalk(player);
    throwDie(player, board);
}

void raise(Evening& player) {
    if (looksAround(player, site)) return;
    if (!screen::seen(site + "roll_button")) return player.hammer(site + "close_button");
    if (!screen::enabled(site + "roll_button")) return player.hands.wait(player.look);
    if (const int here = journey::buildingAt(journey::position()); here >= 0 && here != journey::palace) {
        Books::Changes finished{{item::coins, journey::coinsOf(here)}};
        for (const Item& prize : journey::prizesOf(here)) player.books.gets(prize, finished);
        player.books.hope("a building", finished);
    }
    throwDie(player, site);
}

void claim(Evening& player) {
    if (!screen::enabled("LayerAsiaJourneyTask/action_button")) return player.hands.wait(player.look);
    Books::Changes pays;
    if (journey::taskDone() == journey::taskNeeds())
        for (const Item& reward : journey::taskPays()) player.books.gets(reward, pays);
    if (!pays.empty()) player.books.expect("a task", pays);
    player.hammer("LayerAsiaJourneyTask/action_button");
    player.books.forget();
}

void collect(Evening& player) {
    player.books.expect("the grand prize", {{item::coins, journey::grandPrize()}});
    player.hammer("LayerAsiaJourneyPrize/action_button");
    player.books.forget();
}

template <int kind>
void shop(Evening& player) {
    const std::string shown = kind ? "LayerJourneySuperDice/" : "LayerJourneyExtraCoins/";
    if (player.sometimes(60)) return player.hammer(shown + "close_button");
    const int pack = player.below(3);
    player.buy(shown + engine::format("bundle%d/buy_button", pack + 1),
               longJourney.sales[kind].products[size_t(pack)].goods);
}

const Habit way{"LayerAsiaJourney", walk};
const Habit building{"LayerAsiaJourneyBuild", raise};
const Habit task{"LayerAsiaJourneyTask", claim};
const Habit prize{"LayerAsiaJourneyPrize", collect};
const Habit coinsShop{"LayerJourneyExtraCoins", shop<0>};
const Habit diceShop{"LayerJourneySuperDice", shop<1>};
const LessonHabit firstThrow{hopeForWalk};

} // namespace
