#include "games/race/CarRace.h"

#include <algorithm>
#include <numeric>

#include "Young/Moment.h"
#include "Young/Random.h"
#include "Young/StarList.h"
#include "player/Rewards.h"

using namespace item;

namespace {

constexpr int rivals = race::cars - 1, minute = 60;

StarList state("car_real_config");
// Whoever is through goes on counting with each step of the others, and so stays in front of who comes later.
const StarNumber way(state, {.most = 99, .times = race::cars});
const StarNumber chances(state, {.most = 100, .times = rivals});
const StarNumber seen(state, {.most = race::finish, .times = race::cars});
const StarMoment lastRoll(state, {});
const StarNumber paid(state, {.most = 1, .at = 16});
const StarNumber started(state, {.most = 1, .stays = true});

const std::vector<Item> prizes[race::winners] = {
    {{livesTime, 60}, {lightning, 1}, {wand, 1}, {dice, 1}, {undo, 1}, {joker, 1}, {fiveCards, 1}, {twoJokers, 1}},
    {{livesTime, 30}, {joker, 1}, {lightning, 1}, {wand, 1}, {dice, 1}},
    {{fiveCards, 1}, {lightning, 1}, {wand, 1}},
};

bool through(int car) {
    return way.get(car) >= race::finish;
}

void drive(int car) {
    if (!race::canAddHide() || through(car)) return;
    for (int other = 0; other < race::cars; other++)
        if (through(other)) way.change(other, 1);
    way.change(car, 1);
}

} // namespace

namespace race {

int steps(int car) {
    return std::min(way.get(car), finish);
}
int shown(int car) {
    return seen.get(car);
}
void show(int car) {
    seen.set(car, steps(car));
}

bool canAddHide() {
    int done = 0;
    for (int car = 0; car < cars; car++) done += through(car);
    return done < winners;
}

std::vector<int> MetalRanks() {
    std::vector<int> order(cars);
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, std::greater(), [](int car) { return way.get(car); });
    return order;
}

int userHealthy() {
    const auto order = MetalRanks();
    return steps(player) ? int(std::ranges::find(order, player) - order.begin()) : 0;
}

bool hasWon() {
    return through(player) && userHealthy() < winners;
}

std::vector<Item> prize(int place) {
    return prizes[place];
}

void levelWon(const WonLevel&) {
    if (!carRace.running()) return;
    drive(player);
    if (!hasWon() || paid.get()) return;
    paid.set(1);
    std::ranges::for_each(prize(userHealthy()), credit);
}

bool invites() {
    return carRace.running() && !started.get();
}
void start() {
    started.set(1);
}
bool HoorayShow() {
    constexpr int few = 3;
    if (hasWon() && shown(player) < finish) return true;
    if (!carRace.running()) return false;
    for (int car = 0; car < cars; car++)
        if (steps(car) - shown(car) > few) return true;
    return false;
}

void checkDestinationAddLevels() {
    constexpr int longest = EventRun::day / minute;
    if (!lastRoll.get()) lastRoll.isNow();
    const int rolls = std::min(lastRoll.secondsSince() / minute, longest);
    if (!rolls || !carRace.running()) return;
    for (int roll = 0; roll < rolls; roll++)
        for (int rival = 0; rival < rivals; rival++)
            if (chance::percent(chances.get(rival))) drive(1 + rival);
    lastRoll.isNow();
}

void reset() {
    state.reset();
    lastRoll.isNow();
    std::vector<int> fast{50, 35, 20, 10};
    for (int rival = 0; rival < rivals; rival++) {
        std::swap(fast[size_t(rival)], fast[size_t(rival + chance::below(rivals - rival))]);
        chances.set(rival, fast[size_t(rival)] + chance::below(10) - 5);
    }
}

} // namespace race
