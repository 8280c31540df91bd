// What the panda's new home brings to the screens that all features share.
#include "games/rooms/PandaRooms.h"
#include "games/rooms/PandaRoomsScreen.h"
#include "made/texts/features/decorate_home.h"

using namespace item;

const Feature decorateHome{
    .name = {txt::decorate_home::panda_home},
    .sign = "decorate_home",
    .run = {.type = EActivitiesType::decorateHome,
            .leastLevel = 31,
            .lasts = 5 * EventRun::day,
            .rests = 5 * EventRun::day,
            .begins = home::beginTwoRooms},
    .tickets = held<home::twoRoomsTickets>(item::decorateHome, Plays::each<1>),
    .icons = {{.turn = 22,
               .press = ReflectionDecorateHome::open,
               .teach = ReflectionDecorateHome::teachIcon,
               .teachTurn = 20}},
    .tokens = {.cards = 1, .least = 1, .most = 1},
    .sales = {{.products = {{73, home::twoRoomsPack()}}, .paid = [](const Product&) { home::twoRooms.bought(); }},
              {.products =
                   {{74, {{item::decorateHome, 5}, {coins, 30'000}, {fiveCards, 2}}},
                    {75, {{item::decorateHome, 6}, {coins, 50'000}, {lightning, 2}, {joker, 1}}},
                    {76, {{item::decorateHome, 10}, {coins, 80'000}, {joker, 1}, {fiveCards, 2}}},
                    {77, {{item::decorateHome, 21}, {coins, 160'000}, {fiveCards, 4}, {lightning, 2}, {joker, 2}}}}}},
};
