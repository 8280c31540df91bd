// What the wonder deals bring to the screens that all features share.
#include "made/names/sales.h"
#include "made/texts/features/treasure_wheel.h"
#include "sales/wonder/WonderDeals.h"
#include "sales/wonder/WonderScreen.h"

using namespace wonder;

const Feature wonderDeals{
    .name = {txt::treasure_wheel::wonder_deals},
    .sign = "wonder_deals",
    .run = {.type = EActivitiesType::wonderDeals, .lasts = 2 * EventRun::day, .begins = begin},
    .icons = {{.turn = 14, .layout = res::offer_icon, .press = LayerWonderSoftware::open}},
    .screens = {{ELayers::wonderDeals, LayerWonderSoftware::open}},
    .offers = {{.turn = 25,
                .when = HomeOffer::afterLevel,
                .show = openWhenDue<HoorayShow, OdrShowed, LayerWonderSoftware::open>}},
    .sales = {{.products = {{product, deal(firstSold).goods}}, .paid = paid}},
};
