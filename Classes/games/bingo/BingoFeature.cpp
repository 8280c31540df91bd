// What the panda bingo brings to the screens that all features share.
#include "games/bingo/Bingo.h"
#include "games/bingo/BingoPathScreen.h"
#include "games/bingo/BingoPopups.h"
#include "made/texts/features/bingo.h"

using namespace item;

const Feature pandaBingo{
    .name = {txt::bingo::panda_bingo},
    .sign = "bingo",
    .run = {.type = EActivitiesType::bingo,
            .leastLevel = 31,
            .lasts = EventRun::day,
            .rests = 5 * EventRun::day,
            .begins = bingo::begin},
    .tickets = held<bingo::tickets>(item::bingo, Plays::each<bingo::price>),
    .icons = {{.turn = 23, .press = FloodPandaBingo::open, .teach = FloodPandaBingo::teachIcon, .teachTurn = 21}},
    .tokens = {.most = 12},
    .sales = {{.products = {{bingo::dayPack, {{item::bingo, 60}}},
                            {79, {{item::bingo, 100}, {coins, 15'000}, {fiveCards, 2}}},
                            {80, {{item::bingo, 240}, {coins, 60'000}, {joker, 6}, {undo, 6}}}},
               .paid = bingo::packPaid},
              {.products = {bingo::stepPack()}, .paid = bingo::stepPaid, .bought = PainterPandaBingoCommon::thank}},
};
