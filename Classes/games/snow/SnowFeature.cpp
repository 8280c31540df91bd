// What the snowman island brings to the screens that all features share.
#include "games/snow/SnowScreen.h"
#include "made/names/snow.h"
#include "made/texts/snowman.h"

const Feature snowmanIsland{
    .name = {txt::snowman_island},
    .sign = "snowman",
    .run = {.type = EActivitiesType::snowman, .lasts = EventRun::day, .begins = snow::begin},
    .tickets = held<snow::tickets>(snow::worth),
    .icons = {{.turn = 17, .press = LayerSnowmanIsland::open, .teach = LayerSnowmanIsland::teachIcon, .teachTurn = 15}},
    .sales = {{.products = {snow::anyHaul()}, .paid = snow::paid, .offer = res::LayerSnowmanRiderShop}},
};
