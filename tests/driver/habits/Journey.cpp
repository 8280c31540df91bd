#include "games/journey/Journey.h"

#include "../Hands.h"
#include "../Screen.h"
#include "Dice.h"

namespace {

const std::string valley = "LayerAsiaJourney", site = "LayerAsiaJourneyBuild";

/// Coins, once more where a balloon lands, and whatever is in a chest.
void hopeForWalk(Evening& player) {
    if (!screen::seen(valley + "/roll_button")) return;
    player.books.hope(
        "a walk", {{item::coins, 2000}, {item::lightning, 2}, {item::twoJokers, 2}, {item::joker, 1}, {item::dice, 2}});
}

/// A building that is finished pays.
void hopeForFeast(Evening& player) {
    const int here = journey::buildingAt(journey::position());
    if (here < 0 || here == journey::palace) return;
    Books::Changes finished{{item::coins, journey::coinsOf(here)}};
    for (const Item& prize : journey::prizesOf(here)) player.books.gets(prize, finished);
    player.books.hope("a building", finished);
}

/// Some go, and some look around. True when the player has done something.
bool looksAround(Evening& player, const std::string& screen) {
    for (const char* const other : {"/close_button", "/task_button", "/more_button"}) {
        if (!player.sometimes(6)) continue;
        player.hammer(screen + other);
        return true;
    }
    return false;
}

void walk(Evening& player) {
    if (looksAround(player, valley)) return;
    if (screen::seen(valley + "/build_button")) return player.hammer(valley + "/build_button");
    if (!screen::seen(valley + "/roll_button")) return player.hammer(valley + "/close_button");
    board::roll(player, valley, item::journeyDice, hopeForWalk);
}

void raise(Evening& player) {
    if (looksAround(player, site)) return;
    if (!screen::seen(site + "/roll_button")) return player.hammer(site + "/close_button");
    board::roll(player, site, item::journeyDice, hopeForFeast);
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

int grandPrize() {
    return journey::isComplete() ? journey::grandPrize() : 0;
}

const Habit way{"LayerAsiaJourney", walk};
const Habit building{"LayerAsiaJourneyBuild", raise};
const Habit task{"LayerAsiaJourneyTask", claim};
const Habit coinsShop{"LayerJourneyExtraCoins", [](Evening& player) { board::shop(player, longJourney.sales[0]); }};
const Habit diceShop{"LayerJourneySuperDice", [](Evening& player) { board::shop(player, longJourney.sales[1]); }};
const WinHabit lastPrize{board::whenSeen<grandPrize>};
const LessonHabit firstThrow{hopeForWalk};
const EndHabit palace{{.event = FeatureId::journey,
                       .stored = {"asiajourney_config \"0*2*7*6*375*0*0*60*60*60*60*60*60*60*100\""},
                       .takes = {"wait 2", "tap LayerAsiaJourneyPrize/action_button"}}};

} // namespace
