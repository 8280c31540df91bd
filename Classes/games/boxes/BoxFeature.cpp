// What the open box and its pass bring to the screens that all features share.
#include "games/boxes/BoxPopups.h"
#include "games/boxes/BoxScreen.h"
#include "games/boxes/OpenBox.h"
#include "made/names/boxes.h"
#include "made/texts/features/open_box.h"

const Feature openBox{
    .name = {txt::open_box::open_box},
    .sign = "open_box",
    .run = {.type = EActivitiesType::openBox,
            .lasts = 6 * EventRun::day,
            .begins = boxes::begin,
            .ends = boxpass::claim},
    .tickets = held<boxes::tickets>(item::openBox, boxes::worth),
    .icons = {{.turn = 24, .press = LayerOpenToken::open, .teach = LayerOpenToken::teachIcon, .teachTurn = 22}},
    .tokens = {.cards = 2, .each = boxes::getIntegrityNeededTicket},
    .items = {{item::crown, [](GameItem, int by) { boxpass::changeCrowns(by); }, boxpass::getOpenHardwareCrown,
               boxes::crownsChanged}},
    .sales = {{.products = {{boxes::product, boxes::wholeSale()}}},
              {.products = {{boxpass::firstProduct}, {boxpass::secondProduct}},
               .brings = boxpass::bringsAgain,
               .paid = boxpass::paid,
               .bought = LayerOpenMany_to_manyMenuPassComplete::open,
               .offer = res::LayerOpenBoxQuestPassBuy}},
};
