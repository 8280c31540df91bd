// What the treasure express brings to the screens that all features share.
#include "made/names/express.h"
#include "made/texts/features/treasure_express.h"
#include "passes/express/LayerAgeSidebysideExpress.h"
#include "passes/express/TreasureExpress.h"

const Feature treasureExpress{
    .name = {txt::treasure_express::treasure_express},
    .run = {.type = EActivitiesType::treasureExpress, .lasts = EventRun::day, .begins = express::begin},
    .tickets = held<express::tickets>(Plays::each<express::price>),
    .icons = {{.turn = 9,
               .layout = res::express_icon,
               .press = LayerAgeSidebysideExpress::open,
               .teach = LayerAgeSidebysideExpress::teachIcon,
               .teachTurn = 13}},
    .quitRow = res::express_quit_row,
    .sales = {{.products = {express::anyTrain(0), express::anyTrain(1)},
               .paid = express::paid,
               .bought = LayerAgeSidebysideExpress::thank}},
    .ticketRow = res::express_win_row,
};
