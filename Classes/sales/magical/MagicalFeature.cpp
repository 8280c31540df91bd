// What the magical sale brings to the screens that all features share.
#include "made/names/sales.h"
#include "made/texts/features/sales.h"
#include "sales/magical/MagicalSale.h"
#include "sales/magical/MagicalScreen.h"

using namespace magical;

const Feature magicalSale{
    .name = {txt::sales::magical_sale},
    .sign = "magical_sale",
    .run = {.type = EActivitiesType::magicalSale, .lasts = 2 * EventRun::day, .begins = reset},
    .icons = {{.turn = 11, .layout = res::offer_icon, .press = MetaprogrammingMagicalSale::open}},
    .screens = {{ELayers::magicalSale, MetaprogrammingMagicalSale::open}},
    .offers = {{.turn = 4,
                .when = HomeOffer::afterLevel,
                .show = openWhenDue<HoorayShow, OdrShowed, MetaprogrammingMagicalSale::open>}},
    .sales = {{.products = {{product, goods()}}, .paid = paid}},
    .won = levelWon,
};
