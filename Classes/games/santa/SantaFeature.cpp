// What the Santa climb brings to the screens that all features share.
#include "games/santa/Santa.h"
#include "games/santa/SantaPopups.h"
#include "games/santa/SantaScreen.h"
#include "made/names/santa.h"
#include "made/texts/features/jolly_santa.h"

const Feature santaClimb{
    .name = {txt::jolly_santa::santa_climb},
    .sign = "santa",
    .run = {.type = EActivitiesType::santa, .lasts = 3 * EventRun::day, .begins = santa::begin, .ends = santa::end},
    .tickets = held<santa::tickets>(item::santa, santa::worth),
    .icons = {{.turn = 21, .press = LayerSmellySanta::open, .teach = LayerSmellySanta::teachIcon, .teachTurn = 19}},
    .tokens = {.cards = 1, .most = 1},
    .sales = {{.products = {{santa::pack}},
               .now = santa::packNow,
               .paid = santa::paid,
               .bought = SheepElectronicSantaShopComplete::open,
               .offer = res::LayerSantaPack}},
};
