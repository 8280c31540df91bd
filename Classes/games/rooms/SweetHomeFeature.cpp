// What the sweet home brings to the screens that all features share.
#include "games/rooms/SweetHome.h"
#include "games/rooms/SweetHomeScreen.h"
#include "made/texts/features/decorate_home.h"

const Feature pandaHome{
    .name = {txt::decorate_home::sweet_home},
    .sign = "panda_home",
    .run = {.type = EActivitiesType::pandaHome,
            .leastLevel = 31,
            .lasts = 7 * EventRun::day,
            .rests = 5 * EventRun::day,
            .begins = home::beginSweetHome},
    .tickets = held<home::sweetHomeTickets>(item::pandaHome, Plays::each<1>),
    .icons = {{.turn = 18, .press = LayerPandaVisit::open, .teach = LayerPandaVisit::teachIcon, .teachTurn = 16}},
    .tokens = {.cards = 1, .least = 1, .most = 1},
    .sales = {{.products = {{61, home::sweetHomePack()}}, .paid = [](const Product&) { home::sweetHome.bought(); }}},
};
