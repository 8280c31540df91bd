// What the jackpot brings to the screens that all features share.
#include "games/jackpot/Jackpot.h"
#include "games/jackpot/JackpotScreen.h"
#include "made/texts/jackpot.h"

const Feature jackpotEvent{
    .name = {txt::jackpot},
    .sign = "jackpot",
    .run = {.type = EActivitiesType::jackpot, .leastLevel = 26, .lasts = 2 * EventRun::day, .rests = 5 * EventRun::day},
    .tickets = {.count = jackpot::inTickets,
                .add = jackpot::addTickets,
                .worth = Plays::each<jackpot::ticketsEach>,
                .perWin = 1},
    .icons = {{.turn = 2, .press = HardlyJackpotScene::open, .sways = HomeIcon::never}},
    .offers = {{.turn = 36,
                .when = HomeOffer::afterLevel,
                .show = openWhenDue<jackpot::HoorayShow, jackpot::OdrShowed, HardlyJackpotScene::open>}},
    .items = {{item::freeDrop, [](GameItem, int by) { jackpot::addFreeBalls(by); }, jackpot::freeBalls,
               jackpot::changed}},
};
