// What the treasure express brings to the screens that all features share.
#include "games/express/ExpressScreen.h"
#include "games/express/TreasureExpress.h"
#include "made/texts/features/treasure_express.h"

const Feature treasureExpress{
    .name = {txt::treasure_express::treasure_express},
    .sign = "treasure_express",
    .run = {.type = EActivitiesType::treasureExpress, .lasts = EventRun::day, .begins = express::begin},
    .tickets = held<express::tickets>(Plays::each<express::price>),
    .icons = {{.turn = 9,
               .press = LayerAgeSidebysideExpress::open,
               .sways = HomeIcon::never,
               .teach = LayerAgeSidebysideExpress::teachIcon,
               .teachTurn = 13}},
    .sales = {{.products = {express::anyTrain(0), express::anyTrain(1)},
               .paid = express::paid,
               .bought = LayerAgeSidebysideExpress::thank}},
};
