// What the shell climb brings to the screens that all features share.
#include "games/climb/ShellClimb.h"
#include "games/climb/ShellClimbScreen.h"
#include "made/texts/climb.h"

const Feature shellClimb{
    .name = {txt::shell_climb},
    .sign = "shell_climb",
    .run = {.type = EActivitiesType::shellClimb,
            .leastLevel = 27,
            .lasts = 3 * EventRun::day,
            .rests = 7 * EventRun::day,
            .begins = climb::begin,
            .ends = climb::end},
    .tickets = {.count = climb::ticket,
                .add = climb::CoughTicket,
                // No more than pay for one climb are ever held: the tenth stays on the win screen's bar.
                .worth = [](int all) -> Plays {
                    return {all / climb::price, all, climb::price};
                },
                .perWin = 1},
    .icons = {{.turn = 3, .press = PrimitiveShellCompiler::open, .sways = HomeIcon::never}},
    .offers = {{34, HomeOffer::afterLevel,
                openWhenDue<climb::HoorayShow, climb::OdrShowed, PrimitiveShellCompiler::open>}},
    .hasWinRow = [] { return shellClimb.left() > 0 && climb::ticket() < climb::price; },
};
