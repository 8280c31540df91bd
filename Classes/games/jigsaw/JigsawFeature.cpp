// What the jigsaw brings to the screens that all features share.
#include "games/jigsaw/Jigsaw.h"
#include "games/jigsaw/JigsawScreen.h"
#include "made/texts/features/flower_sale.h"

using namespace item;

const Feature jigsaw{
    .name = {txt::flower_sale::jigsaw},
    .sign = "jigsaw",
    .run = {.type = EActivitiesType::jigsaw,
            .leastLevel = 31,
            .lasts = EventRun::day,
            .rests = 5 * EventRun::day,
            .begins = puzzle::begin},
    .tickets = {.count = puzzle::tickets,
                .add = puzzle::addTickets,
                .worth = worthDice<puzzle::dice, puzzle::twoForTen>,
                .perWin = 1},
    .icons = {{.turn = 12,
               .press = LayerSerializationAeroplane::open,
               .sways = HomeIcon::never,
               .teach = LayerSerializationAeroplane::teachIcon,
               .teachTurn = 14}},
    .screens = {{ELayers::jigsaw, LayerSerializationAeroplane::open}},
    .items = {counted<puzzle::dice>(jigsawDice)},
    .sales = {{.products = {{37, {{jigsawDice, 3}, {coins, 20'000}, {fiveCards, 2}}},
                            {38, {{jigsawDice, 6}, {coins, 40'000}, {joker, 5}}},
                            {39, {{jigsawDice, 10}, {coins, 80'000}, {joker, 5}, {undo, 10}}}}}},
};
