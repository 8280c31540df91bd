// What the flower sale brings to the screens that all features share.
#include "made/names/sales.h"
#include "made/texts/features/flower_sale.h"
#include "sales/flowers/FlowerSale.h"
#include "sales/flowers/FlowerScreen.h"

using namespace flowers;

const Feature flowerSale{
    .name = {txt::flower_sale::flower_sale},
    .sign = "flower_sale",
    .run = {.type = EActivitiesType::flowerSale, .lasts = EventRun::day, .begins = reset},
    .icons = {{.turn = 10, .layout = res::offer_icon, .press = LayerFlowerXsl::open, .sways = HomeIcon::never}},
    .screens = {{ELayers::flowerSale, LayerFlowerXsl::open}},
    .offers = {{.turn = 5,
                .when = HomeOffer::afterLevel,
                .show = openWhenDue<HoorayShow, OdrShowed, LayerFlowerXsl::open>}},
    .sales = {{.products = products(), .paid = PearBuyTimes}},
};
