#include "games/jackpot/Jackpot.h"

#include <algorithm>

#include "Young/Moment.h"
#include "Young/Random.h"
#include "Young/Settings.h"
#include "engine/core/Events.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"

using namespace item;

namespace {

constexpr int hour = 3600, guests = 30, mostBalls = 99'999;

const StoredNumber tickets("jackpot_ticket", 0, {0, jackpot::ticketsEach});
const StoredNumber balls("dropFreeCount", 0, {0, mostBalls});
const StoredMoment lastShown("last_jack_showtime");
const StoredMoment lastWave("JackpotGoodTime");
const StoredNumber wavesDone("goodPercentIndex", 0, {0, jackpot::wavesEach - 1});
const StoredNumber whoWaves("guestIndex", -1, {-1, guests - 1});

// What the pockets hold, from left to right. `mystery`: any booster.
constexpr GameItem mystery = GameItem(-1);
constexpr Item prizes[] = {{lightning, 1}, {livesTime, 120}, {coins, 2800},   {mystery, 1}, {fiveCards, 1},
                           {mystery, 1},   {coins, 2800},    {livesTime, 30}, {undo, 1}};

Item prizeIn(int pocket) {
    constexpr GameItem boosters[] = {lightning, wand, dice, twoJokers};
    Item prize = prizes[std::clamp(pocket, 0, int(std::size(prizes)) - 1)];
    if (prize.item == mystery) prize.item = boosters[chance::below(int(std::size(boosters)))];
    return prize;
}

} // namespace

namespace jackpot {

int inTickets() {
    return balls.get() * ticketsEach + tickets.get();
}
void addTickets(int by) {
    const int all = std::max(0, inTickets() + by);
    tickets.set(all % ticketsEach);
    balls.set(all / ticketsEach);
    engine::events::post(changed);
}

int ticket() {
    return inTickets() % ticketsEach;
}
int freeBalls() {
    return inTickets() / ticketsEach;
}
void addFreeBalls(int by) {
    addTickets(by * ticketsEach);
}

Drop drop(const FallTable& table, engine::Seconds machineTime) {
    constexpr int tries = 5;
    if (freeBalls() > 0)
        addFreeBalls(-1);
    else if (!CoinsService::pay(price))
        return {};
    for (int i = 0; i < tries; i++) {
        Drop ball{.fall = fallThrough(table, machineTime)};
        if (ball.fall.pocket < 0) continue; // nobody has seen it
        ball.won = prizeIn(ball.fall.pocket);
        credit(ball.won);
        return ball;
    }
    addFreeBalls(1);
    return {};
}

int guest() {
    if (whoWaves.get() < 0) whoWaves.set(chance::below(guests));
    return whoWaves.get();
}
int waves() {
    return wavesDone.get();
}
int untilWave() {
    return std::max(0, 3 * hour - lastWave.secondsSince());
}
bool wave() {
    if (untilWave() > 0) return false;
    lastWave.isNow();
    const bool full = waves() + 1 == wavesEach;
    wavesDone.set(full ? 0 : waves() + 1);
    if (full) addFreeBalls(1);
    return full;
}

bool HoorayShow() {
    constexpr int few = 2, rests = 780;
    return jackpotEvent.running() && freeBalls() >= few && lastShown.secondsSince() > rests;
}
void OdrShowed() {
    lastShown.isNow();
}

} // namespace jackpot
