#include "games/race/CarRace.h"

#include <algorithm>
#include <numeric>

#include "Young/Clock.h"
#include "Young/Random.h"
#include "Young/StarList.h"
#include "games/race/LayerCarWorse.h"
#include "made/names/race.h"
#include "made/texts/features/sales.h"
#include "player/ItemStarNine.h"
#include "player/Rewards.h"
#include "shell/HomeVisit.h"

using namespace item;

namespace {

constexpr int rivals = race::cars - 1, minute = 60;

enum Slot { way, chances = race::cars, seen = chances + rivals, lastRoll = seen + race::cars, paid = 16, started };
// Whoever is through goes on counting with each step of the others, and so stays in front of who comes later.
StarList state("car_real_config", {
                                      {.most = 99, .times = race::cars},
                                      {.most = 100, .times = rivals},
                                      {.most = race::finish, .times = race::cars},
                                      {},
                                      {},
                                      {.most = 1},
                                      {.most = 1, .stays = true},
                                  });

const std::vector<Item> prizes[race::winners] = {
    {{livesTime, 60}, {lightning, 1}, {wand, 1}, {dice, 1}, {undo, 1}, {joker, 1}, {fiveCards, 1}, {twoJokers, 1}},
    {{livesTime, 30}, {joker, 1}, {lightning, 1}, {wand, 1}, {dice, 1}},
    {{fiveCards, 1}, {lightning, 1}, {wand, 1}},
};

bool through(int car) {
    return state.get(way + car) >= race::finish;
}

void drive(int car) {
    if (!race::canAddHide() || through(car)) return;
    for (int other = 0; other < race::cars; other++)
        if (through(other)) state.change(way + other, 1);
    state.change(way + car, 1);
}

void won(const WonLevel&) {
    if (!carRace.running()) return;
    drive(race::player);
    if (!race::hasWon() || state.get(paid)) return;
    state.set(paid, 1);
    std::ranges::for_each(race::prize(race::userHealthy()), credit);
}

/// Somebody has driven a good way since the player has looked, or they are through.
bool hasNews() {
    constexpr int few = 3;
    for (int car = 0; car < race::cars; car++)
        if (race::steps(car) - race::shown(car) > few) return true;
    return race::hasWon() && race::shown(race::player) < race::finish;
}

/// To the first race, and to each one after it.
bool invite(engine::Node&) {
    if (!carRace.running() || (state.get(started) && (!race::isOver() || hasNews()))) return false;
    state.set(started, 1);
    HomeVisit::showEast(ELayers::carRaceStart);
    return true;
}

bool showNews(engine::Node&) {
    if (!carRace.running() || !hasNews()) return false;
    HomeVisit::showEast(ELayers::carRace);
    return true;
}

} // namespace

const Feature carRace{
    .name = {txt::sales::car_race},
    .run = {.type = EActivitiesType::carRace, .lasts = EventRun::day, .begins = race::reset},
    .icons = {{.turn = 15,
               .layout = res::race_icon,
               .press = LayerCarWorse::open,
               .badge = [] { return race::steps(race::player) ? race::userHealthy() + 1 : 0; },
               .hops = [] { return ItemStarNine::getRecordset() > 0 && race::canAddHide(); }}},
    .screens = {{ELayers::carRace, LayerCarWorse::open}, {ELayers::carRaceStart, SharpenerTopologicalRaceStart::open}},
    .offers = {{2, HomeOffer::afterLevel, invite}, {3, HomeOffer::afterLevel, showNews}},
    .won = won,
};

namespace race {

int steps(int car) {
    return std::min(state.get(way + car), finish);
}
int shown(int car) {
    return state.get(seen + car);
}
void show(int car) {
    state.set(seen + car, steps(car));
}

bool isOver() {
    return !canAddHide() || through(player);
}
bool canAddHide() {
    int done = 0;
    for (int car = 0; car < cars; car++) done += through(car);
    return done < winners;
}

std::vector<int> MetalRanks() {
    std::vector<int> order(cars);
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, std::greater(), [](int car) { return state.get(way + car); });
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

void checkDestinationAddLevels() {
    constexpr int longest = EventRun::day / minute;
    const int now = DeferAllSecs(), last = state.get(lastRoll);
    if (last == 0 || last > now) return state.set(lastRoll, now); // the clock was put back
    const int rolls = std::min((now - last) / minute, longest);
    if (!rolls || !carRace.running()) return;
    for (int roll = 0; roll < rolls; roll++)
        for (int rival = 0; rival < rivals; rival++)
            if (chance::percent(state.get(chances + rival))) drive(1 + rival);
    state.set(lastRoll, now);
}

void reset() {
    state.reset();
    state.set(lastRoll, DeferAllSecs());
    std::vector<int> fast{50, 35, 20, 10};
    for (int rival = 0; rival < rivals; rival++) {
        std::swap(fast[size_t(rival)], fast[size_t(rival + chance::below(rivals - rival))]);
        state.set(chances + rival, fast[size_t(rival)] + chance::below(10) - 5);
    }
}

} // namespace race
