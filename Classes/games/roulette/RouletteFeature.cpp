// What the super roulette brings to the screens that all features share.
#include "games/roulette/RoulettePopups.h"
#include "games/roulette/RouletteScreen.h"
#include "games/roulette/SuperRoulette.h"
#include "made/texts/features/super_roulette.h"

using namespace roulette;

namespace {

void thank(engine::Node& scene, const Product&) {
    LayerBeeRoulette10x::show(scene, paidSector());
}

} // namespace

// The row of a won level counts in tens, the icon in spins.
const Feature superRoulette{
    .name = {txt::super_roulette::super_roulette},
    .sign = "roulette",
    .run = {.type = EActivitiesType::roulette, .lasts = EventRun::day, .begins = begin},
    .tickets = held<tickets>(Plays::each<10>),
    .icons = {{.turn = 16,
               .press = LayerSeaRoulette::open,
               .badge = [] { return tickets.get() / price; },
               .sways = HomeIcon::never}},
    .screens = {{ELayers::superRoulette, LayerSeaRoulette::open}},
    .offers = {{.turn = 6,
                .when = HomeOffer::afterLevel,
                .show = openWhenDue<HoorayShow, OdrShowed, LayerSeaRoulette::open>}},
    .sales = {{.products = {{product}}, .paid = paid, .bought = thank}},
};
