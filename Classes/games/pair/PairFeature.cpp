// What the magic pair brings to the screens that all features share.
#include "games/pair/MagicPair.h"
#include "games/pair/PairPathScreen.h"
#include "games/path/PathLayer.h"
#include "made/texts/pair.h"

const Feature magicPair{
    .name = {txt::magic_pair},
    .sign = "magic_pair",
    .run = {.type = EActivitiesType::magicPair,
            .lasts = 2 * EventRun::day,
            .rests = 8 * EventRun::day,
            .begins = pair::begin,
            .ends = [] { return pair::way.end(); }},
    .tickets = held<pair::way>(item::pairTicket, pair::changed),
    .icons = {{.turn = 5, .press = LayerMagicLakeComplain::open}},
    .offers = {{.turn = 37,
                .when = HomeOffer::afterLevel,
                .show = openWhenDue<pair::HoorayShow, pair::OdrShowed, LayerMagicLakeComplain::open>}},
    .sales = {{.products = TicketShop::packs(item::pairTicket), .oneAtATime = true}},
};
