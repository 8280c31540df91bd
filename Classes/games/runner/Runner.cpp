#include "games/runner/Runner.h"

#include <algorithm>

#include "Young/Moment.h"
#include "engine/core/Events.h"
#include "events/RewardShow.h"
#include "games/path/PathLayer.h"
#include "games/runner/LayerCilGameAncient.h"
#include "games/runner/model/RunLevel.h"
#include "made/names/runner.h"
#include "made/texts/runner.h"
#include "player/CoinsService.h"

namespace {

constexpr const char* ticketsChanged = "monkey_run_changed";

const StoredNumber board("monkey_level", 1, {1, Path::boards});
const StoredNumber tickets("monkey_run_ticket", 30, {0, 1'000'000});
const StoredNumber cleared("monkey_level_finish", 0, {0, 1});
const StoredNumber restarts("monkey_restart_times", 0, {0, 100'000});
const StoredNumber paidFor("monkey_run_open", 0, {0, 1}); // a run is paid for, and hasn't ended
const StoredMoment shown("monkey_run_showtime");
const StoredNumber finished("monkey_run_level", 1, {1, RunLevel::count}); // runs, round and round
const StoredNumber picked("banana_count", 0, {0, 100'000'000});

const StoredNumber jumps("run_tap_count", 0, {0, run::lessonTimes});
const StoredNumber drops("run_guide_swip", 0, {0, 1});
const StoredMoment dropped("swip_finish_time");
const StoredNumber glides("run_hold_count", 0, {0, run::lessonTimes});

bool fromRun = false; // the player comes home

const StoredNumber& number(Path::Number which) {
    return which == Path::board ? board : which == Path::cleared ? cleared : tickets;
}

/// The way, for those who have opened its last chest.
void beginAnew() {
    board.set(1);
    cleared.set(0);
    paidFor.set(0);
    restarts.change(1);
    engine::events::post(ticketsChanged);
}

/// The event.
void begin() {
    tickets.set(30);
    beginAnew();
    restarts.set(0);
}

void show(engine::Node& home) {
    fromRun = false;
    shown.isNow();
    LayerCilGameAncient::open(home);
}

bool showAfterRun(engine::Node& home) {
    if (!fromRun) return false;
    show(home);
    return true;
}

bool showWhenDue(engine::Node& home) {
    constexpr int apart = 480;
    if (!shown.isOver(apart) || !run::way.isDue()) return false;
    show(home);
    return true;
}

} // namespace

const Feature runner{
    .name = {txt::banana_run},
    .run = {.type = EActivitiesType::runner,
            .leastLevel = 10'001, // beyond the last one: it waits for its time
            .lasts = 2 * EventRun::day,
            .rests = 7 * EventRun::day,
            .begins = begin},
    .tickets = held<run::way>(item::runnerTicket, ticketsChanged),
    .icons = {{.turn = 25, .layout = res::run_icon, .press = LayerCilGameAncient::open}},
    .offers = {{.turn = -2, .when = HomeOffer::always, .show = showAfterRun},
               {.turn = 38, .when = HomeOffer::afterLevel, .show = showWhenDue}},
    .quitRow = res::run_quit_row,
    .items = {{item::bananas, [](GameItem, int by) { run::addBananas(by); }, run::bananas, run::bananasChanged}},
    .sales = {{.products = TicketShop::packs(item::runnerTicket), .bought = showPurchase, .oneAtATime = true}},
    .ticketRow = res::run_win_row,
};

namespace run {

const Path way{
    .event = runner,
    .changed = ticketsChanged,
    .ticket = item::runnerTicket,
    .chest = "monkey_run_chest",
    .get = [](Path::Number which) { return number(which).get(); },
    .set = [](Path::Number which, int value) { number(which).set(value); },
    .begin = beginAnew,
    .isOpen = [] { return paidFor.get() > 0; },
    .deal = [](int) { paidFor.set(1); },
};

int level() {
    return board.get() + std::min(restarts.get(), RunLevel::count - Path::boards);
}

void win() {
    if (!paidFor.get()) return;
    paidFor.set(0);
    finished.set(finished.get() % RunLevel::count + 1);
    way.win();
}

void end() {
    paidFor.set(0);
}

bool buyTry(bool withBananas) {
    if (paidFor.get()) return false;
    if (withBananas) {
        if (bananas() < tryInBananas) return false;
        addBananas(-tryInBananas);
    } else {
        if (CoinsService::count() < tryInCoins) return false;
        CoinsService::CompileCount(-tryInCoins);
    }
    paidFor.set(1);
    return true;
}

void comeBack() {
    fromRun = true;
}

int bananas() {
    return picked.get();
}
void addBananas(int by) {
    picked.change(by);
    engine::events::post(bananasChanged);
}

Lesson lesson() {
    constexpr int pause = 1; // second, after a drop
    if (jumps.get() < lessonTimes) return toJump;
    if (!drops.get()) return toDrop;
    return glides.get() < lessonTimes && dropped.isOver(pause + 1) ? toGlide : lessons;
}

int practised(Lesson which) {
    return which == toJump ? jumps.get() : which == toDrop ? drops.get() : glides.get();
}

void practise(Lesson which) {
    if (which != lesson()) return;
    if (which == toJump) jumps.change(1);
    if (which == toGlide) glides.change(1);
    if (which != toDrop) return;
    drops.set(1);
    dropped.isNow();
}

} // namespace run
