// What the wish wheel brings to the screens that all features share.
#include "games/wheel/WishWheel.h"
#include "games/wheel/WishWheelScreen.h"
#include "made/texts/features/sales.h"

using namespace wheel;

const Feature wishWheel{
    .name = {txt::sales::wish_wheel},
    .sign = "wish_wheel",
    .run = {.type = EActivitiesType::wishWheel, .lasts = EventRun::day, .begins = reset},
    .tickets = {ticket, MetaTicket, [](int all) { return Plays::at(price, all); }},
    .icons = {{.turn = 8, .press = BottomWishWheel::open, .sways = [] { return wishWheel.tickets.plays() > 0; }}},
    .sales = {{.products = {{product, pack(least)}}, .paid = paid, .bought = BottomWishWheel::thank}},
};
