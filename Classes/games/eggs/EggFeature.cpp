// What the egg smash brings to the screens that all features share.
#include "games/eggs/EggPopups.h"
#include "games/eggs/EggScreen.h"
#include "games/eggs/EggSmash.h"
#include "made/texts/eggs.h"

const Feature eggSmash{
    .name = {txt::egg_smash},
    .sign = "egg_smash",
    .run = {.type = EActivitiesType::eggSmash, .lasts = 3 * EventRun::day, .begins = eggs::begin, .ends = eggs::end},
    .tickets = held<eggs::tickets>(item::hammer, eggs::worth),
    .icons = {{.turn = 19, .press = LayerEggList::open, .teach = LayerEggList::teachIcon, .teachTurn = 17}},
    .tokens = {.most = 2},
    .sales = {{.products = {eggs::anyOf(62), eggs::anyOf(63), eggs::anyOf(64), eggs::anyOf(65)},
               .paid = eggs::paid,
               .bought = ReceiveEggSmashWind::handOver}},
};
