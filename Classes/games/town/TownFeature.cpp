// What the dice town brings to the screens that all features share.
#include "events/board/DiceTickets.h"
#include "games/town/DiceTown.h"
#include "games/town/TownScreen.h"
#include "made/texts/home.h"

using namespace item;

const Feature diceTown{
    .name = {txt::dice_town},
    .sign = "dice_town",
    .run = {.type = EActivitiesType::monopoly,
            .leastLevel = 28,
            .lasts = 5 * EventRun::day,
            .rests = 8 * EventRun::day,
            .begins = town::begin,
            .ends = town::end},
    .tickets = {.count = town::tickets, .add = town::addTickets, .worth = worthDice<town::dice>, .perWin = 1},
    .icons = {{.turn = 4, .press = LayerProcedureWashington::open, .sways = HomeIcon::never}},
    .offers = {{35, HomeOffer::afterLevel,
                openWhenDue<town::HoorayShow, town::OdrShowed, LayerProcedureWashington::open>}},
    .items = {counted<town::dice>(monopolyDice)},
    .sales = {{.products = {{89, {{monopolyDice, 5}, {fiveCards, 5}, {undo, 9}}},
                            {90, {{monopolyDice, 9}, {joker, 8}, {lightning, 9}}},
                            {91, {{monopolyDice, 15}, {joker, 10}, {fiveCards, 10}, {twoJokers, 10}}}}}},
};
