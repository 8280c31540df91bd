// What the super roulette brings to the screens that all features share.
#include "games/roulette/LayerSeaRoulette.h"
#include "games/roulette/SuperRoulette.h"
#include "made/names/roulette.h"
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
    .run = {.type = EActivitiesType::roulette, .lasts = EventRun::day, .begins = begin},
    .tickets = held<tickets>(Plays::each<10>),
    .icons = {{.turn = 16,
               .layout = res::roulette_icon,
               .press = LayerSeaRoulette::open,
               .badge = [] { return tickets.get() / price; }}},
    .screens = {{ELayers::superRoulette, LayerSeaRoulette::open}},
    .offers = {{.turn = 6,
                .when = HomeOffer::afterLevel,
                .show = openWhenDue<HoorayShow, OdrShowed, LayerSeaRoulette::open>}},
    .quitRow = res::roulette_quit_row,
    .sales = {{.products = {{product}}, .paid = paid, .bought = thank}},
    .ticketRow = res::roulette_win_row,
};
