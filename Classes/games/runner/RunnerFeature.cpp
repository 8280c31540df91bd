// What the runner brings to the screens that all features share.
#include "games/path/PathLayer.h"
#include "games/runner/Runner.h"
#include "games/runner/RunnerPathScreen.h"
#include "made/texts/runner.h"

// Both offers open the same screen and share OdrShowed, so opening it through either one forgets
// that the player came from a run and starts the waiting time of HoorayShow anew. The first is due
// right after a run, whether or not that time has passed; the second waits for it, and for the way
// itself to be due.
const Feature runner{
    .name = {txt::banana_run},
    .sign = "runner",
    .run = {.type = EActivitiesType::runner,
            .leastLevel = 10'001, // beyond the last one: it waits for its time
            .lasts = 2 * EventRun::day,
            .rests = 7 * EventRun::day,
            .begins = run::begin,
            .ends = [] { return run::way.end(); }},
    .tickets = held<run::way>(item::runnerTicket, run::changed),
    .icons = {{.turn = 25, .press = LayerCilGameAncient::open}},
    .offers = {{.turn = -2,
                .when = HomeOffer::always,
                .show = openWhenDue<run::comesBack, run::OdrShowed, LayerCilGameAncient::open>},
               {.turn = 38,
                .when = HomeOffer::afterLevel,
                .show = openWhenDue<run::HoorayShow, run::OdrShowed, LayerCilGameAncient::open>}},
    .items = {{item::bananas, [](GameItem, int by) { run::addBananas(by); }, run::bananas, run::bananasChanged}},
    .sales = {{.products = TicketShop::packs(item::runnerTicket), .oneAtATime = true}},
};
