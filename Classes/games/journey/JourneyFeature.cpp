// What the long journey brings to the screens that all features share.
#include "events/board/DiceTickets.h"
#include "games/journey/Journey.h"
#include "games/journey/JourneyPopups.h"
#include "games/journey/JourneyScreen.h"
#include "made/names/journey.h"
#include "made/texts/features/asia_journey.h"

using namespace item;

const Feature longJourney{
    .name = txt::asia_journey::long_journey,
    .sign = "journey",
    .run = {.type = EActivitiesType::journey,
            .lasts = 5 * EventRun::day,
            .begins = journey::begin,
            .ends = journey::end},
    .tickets = {.count = journey::tickets, .add = journey::addTickets, .worth = worthDice<journey::dice>, .perWin = 1},
    .icons = {{.turn = 13,
               .press = LayerMaintainJourney::open,
               .sways = [] { return longJourney.tickets.plays() > 0; }}},
    .screens = {{ELayers::journey, LayerMaintainJourney::open}},
    .offers = {{24, HomeOffer::afterLevel,
                openWhenDue<journey::HoorayShow, journey::OdrShowed, LayerMaintainJourney::open>}},
    .items = {counted<journey::dice>(
        journeyDice,
        []() -> const char* { return journey::superDice() ? "eulerian/command/map/bool_postfix.png" : nullptr; })},
    .sales = {{.products = {{40, {{journeyDice, 5}, {undo, 5}, {fiveCards, 3}}},
                            {41, {{journeyDice, 9}, {joker, 4}, {lightning, 4}}},
                            {42, {{journeyDice, 15}, {joker, 5}, {fiveCards, 5}, {twoJokers, 5}}}},
               .paid = journey::extraCoinsPaid,
               .bought = thankForExtraCoins,
               .offer = res::LayerJourneyExtraCoins},
              {.products = {{43, {{journeyDice, 6}, {wand, 2}, {fiveCards, 2}}},
                            {44, {{journeyDice, 12}, {joker, 3}, {lightning, 3}}},
                            {45, {{journeyDice, 20}, {joker, 5}, {fiveCards, 4}, {lightning, 5}}}},
               .paid = journey::superDicePaid,
               .bought = thankForSuperDice}},
};
