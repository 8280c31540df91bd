#include "games/snow/SnowmanIsland.h"

#include <algorithm>

#include "Young/StarList.h"
#include "engine/core/Events.h"

using namespace item;

namespace {

constexpr int prices[]{30, 32, 34, 36, 36, 38}; // the last one holds
int costOf(int ride) {
    return prices[std::min(ride, int(std::size(prices))) - 1];
}

constexpr int boosters = SnowRide::boosters, mostRides = 9999;

StarList state("snowman_rider_config");

} // namespace

const Counter snow::tickets{{state, {.most = 99'999, .first = prices[0]}}, changed};

namespace {

const StarNumber ready(state, {.most = 1});
const StarNumber rideNumber(state, {.least = 1, .most = mostRides, .first = 1});
const StarNumber kinds(state, {.least = -1, .most = twoJokers, .first = -1, .times = boosters});
const StarNumber coinKind(state, {.least = coins, .most = coins, .first = coins});
const StarNumber amounts(state, {.most = 100, .times = boosters});
const StarNumber coinAmount(state, {.most = 1'000'000});
const StarNumber bought(state, {.most = 1, .at = 14});
const StarNumber lessons(state, {.most = 5, .stays = true});
const StarNumber underWay(state, {.most = prices[std::size(prices) - 1]}); // the tickets that it has cost

void clearHaul() {
    for (const StarNumber* each : {&ready, &kinds, &amounts, &coinAmount, &bought}) each->reset();
}

/// Tells this haul from all others.
int itsNote() {
    return snowmanIsland.run.number() * (mostRides + 1) + snow::ride();
}

} // namespace

namespace snow {

void begin() {
    state.reset();
}

Plays worth(int all) {
    Plays now{0, all, 0};
    for (int next = ride() + isReady();; next++) {
        now.price = costOf(next);
        if (now.left < now.price) return now;
        now.left -= now.price;
        now.plays++;
    }
}
int price() {
    return costOf(ride());
}
bool hasWorriedTicket() {
    return tickets.get() >= price();
}

int ride() {
    return rideNumber.get();
}
bool start() {
    if (isReady() || !hasWorriedTicket()) return false;
    underWay.set(price());
    tickets.change(-price());
    return true;
}
void giveUp() {
    underWay.set(0);
}
void giveBack() {
    const int spent = underWay.get();
    underWay.set(0);
    if (spent) tickets.change(spent);
}

void finish(const SnowRide& itsRide) {
    const auto all = itsRide.haul();
    for (int i = 0; i < boosters; i++) {
        kinds.set(i, all[size_t(i)].item);
        amounts.set(i, all[size_t(i)].count);
    }
    coinAmount.set(all.back().count);
    underWay.set(0);
    ready.set(1);
}
void next() {
    if (!isReady()) return;
    clearHaul();
    rideNumber.change(1);
}

bool isReady() {
    return ready.get() && haul().size() > boosters;
}
bool isBought() {
    return bought.get();
}
std::vector<Item> haul() {
    std::vector<Item> all;
    for (int i = 0; i < boosters; i++)
        if (kinds.get(i) >= 0 && amounts.get(i)) all.push_back({GameItem(kinds.get(i)), amounts.get(i)});
    all.push_back({coins, coinAmount.get()});
    return all;
}

void buy() {
    if (isReady() && !isBought()) order({product, haul(), itsNote()});
}
void paid(const Product& itsHaul) {
    if (itsHaul.note != itsNote() || !isReady()) return; // the player rides again since
    bought.set(1);
    engine::events::post(changed);
}
Product anyHaul() {
    return {product, {{joker, 3}, {undo, 20}, {fiveCards, 6}, {coins, 12'600}}};
}

int lesson() {
    return lessons.get();
}
void setLesson(int step) {
    lessons.set(step);
}

} // namespace snow
