// What the snowman island brings to the screens that all features share.
#include "games/snow/LayerSnowmanIsland.h"
#include "made/names/snow.h"
#include "made/texts/snowman.h"

const Feature snowmanIsland{
    .name = {txt::snowman_island},
    .run = {.type = EActivitiesType::snowman, .lasts = EventRun::day, .begins = snow::begin},
    .tickets = held<snow::tickets>(snow::worth),
    .icons = {{.turn = 17,
               .layout = res::snow_icon,
               .press = LayerSnowmanIsland::open,
               .teach = LayerSnowmanIsland::teachIcon,
               .teachTurn = 15}},
    .quitRow = res::snow_quit_row,
    .sales = {{.products = {snow::anyHaul()}, .paid = snow::paid, .offer = res::LayerSnowmanRiderShop}},
    .ticketRow = res::snow_win_row,
};
