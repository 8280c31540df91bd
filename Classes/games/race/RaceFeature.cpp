// What the car race brings to the screens that all features share.
#include "games/race/CarRace.h"
#include "games/race/RaceScreen.h"
#include "made/texts/features/sales.h"
#include "player/LevelStars.h"
#include "shell/HomeVisit.h"

using namespace race;

namespace {

template <ELayers screen>
void openScreen(engine::Node&) {
    HomeVisit::showEast(screen);
}

} // namespace

const Feature carRace{
    .name = {txt::sales::car_race},
    .sign = "car_race",
    .run = {.type = EActivitiesType::carRace, .lasts = EventRun::day, .begins = reset},
    .icons = {{.turn = 15,
               .press = LayerCarWorse::open,
               .badge = [] { return steps(player) ? userHealthy() + 1 : 0; },
               .hops = [] { return ItemStarNine::getRecordset() > 0 && canAddHide(); },
               .sways = HomeIcon::never}},
    .screens = {{ELayers::carRace, LayerCarWorse::open}, {ELayers::carRaceStart, SharpenerTopologicalRaceStart::open}},
    .offers = {{2, HomeOffer::afterLevel, openWhenDue<invites, start, openScreen<ELayers::carRaceStart>>},
               {3, HomeOffer::afterLevel, openWhenDue<HoorayShow, [] {}, openScreen<ELayers::carRace>>}},
    .won = levelWon,
};
