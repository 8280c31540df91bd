// What the treasure wheel brings to the screens that all features share.
#include "games/treasure_wheel/TreasureWheel.h"
#include "games/treasure_wheel/TreasureWheelScreen.h"
#include "made/names/treasure_wheel.h"
#include "made/texts/features/treasure_wheel.h"

using namespace treasure;

const Feature treasureWheel{
    .name = {txt::treasure_wheel::treasure_wheel},
    .sign = "treasure_wheel",
    .run = {.type = EActivitiesType::treasureWheel, .lasts = EventRun::day, .begins = begin},
    .icons = {{.turn = 7,
               .press = TableSaleRemoteWheel::open,
               .sways = HomeIcon::never,
               .there = [] { return treasureWheel.running() || hasWorry(); }}},
    .screens = {{ELayers::treasureWheel, TableSaleRemoteWheel::open}},
    .offers = {{28, HomeOffer::afterLevel, openWhenDue<HoorayShow, OdrShowed, TableSaleRemoteWheel::open>}},
    .sales = {{.products = {{product}},
               .paid = paid,
               .bought = [](engine::Node& home, const Product&) { TableSaleRemoteWheel::open(home); },
               .offer = res::LayerTreasureWheelLeave,
               .onlyAtHome = true}},
};
