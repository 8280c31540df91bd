/*
 * Keeps what outlasts a single run: the board, the tickets, the restarts, the bananas and the
 * lessons learnt. The way reads and writes these numbers through the functions in way. Its deal
 * sets paidFor, and win() or end() clears it; buyTry() sets it again, so that a run continued
 * after a fall can still be won.
 */
#include "games/runner/Runner.h"

#include <algorithm>

#include "Young/Moment.h"
#include "engine/core/Events.h"
#include "games/runner/model/RunLevel.h"
#include "player/CoinsService.h"

namespace {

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
    engine::events::post(run::changed);
}

} // namespace

namespace run {

void begin() {
    tickets.set(30);
    beginAnew();
    // Has to follow beginAnew(), which counts a restart; a new event starts with none.
    restarts.set(0);
}

const Path way{
    .event = runner,
    .changed = changed,
    .ticket = item::runnerTicket,
    .chest = "monkey_run_chest",
    .get = [](Path::Number which) { return number(which).get(); },
    .set = [](Path::Number which, int value) { number(which).set(value); },
    .begin = beginAnew,
    .isOpen = [] { return paidFor.get() > 0; },
    .deal = [](int) { paidFor.set(1); },
    .leave = end,
};

int level() {
    // Board 1 after two restarts is level 3. With 13 levels and 8 boards the restarts add at most
    // 5, so board 8 ends at level 13 however many there were.
    return board.get() + std::min(restarts.get(), RunLevel::count - Path::boards);
}

void win() {
    // A run that isn't paid for, or was already won or ended, counts for nothing.
    if (!paidFor.get()) return;
    paidFor.set(0);
    finished.set(finished.get() % RunLevel::count + 1);
    way.win();
}

void end() {
    paidFor.set(0);
}

bool buyTry(bool withBananas) {
    if (paidFor.get()) return runner.left() < 1; // the event is over, and the run costs nothing any more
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
bool comesBack() {
    return fromRun;
}
bool HoorayShow() {
    // Seconds, so eight minutes have to pass after the way was last shown.
    constexpr int apart = 480;
    return shown.secondsSince() > apart && way.isDue();
}
void OdrShowed() {
    fromRun = false;
    shown.isNow();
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
    // Within a second after the drop this gives lessons, as if nothing were left to learn; gliding
    // comes up after that.
    return glides.get() < lessonTimes && dropped.secondsSince() > pause ? toGlide : lessons;
}

int practised(Lesson which) {
    return which == toJump ? jumps.get() : which == toDrop ? drops.get() : glides.get();
}

void practise(Lesson which) {
    // What is done out of turn doesn't count, so a glide before the first drop leaves its counter
    // alone.
    if (which != lesson()) return;
    if (which == toJump) jumps.change(1);
    if (which == toGlide) glides.change(1);
    if (which != toDrop) return;
    drops.set(1);
    dropped.isNow();
}

} // namespace run
