#include "games/santa/Santa.h"

#include <algorithm>

#include "Young/Moment.h"
#include "Young/Random.h"
#include "engine/core/Events.h"
#include "player/Rewards.h"

using namespace item;

namespace {

constexpr int doorCloses = 36'000; // seconds

StarList state("jolly_santa_config");

} // namespace

const Counter santa::tickets{{state, {.first = 2}}, changed};

namespace {

const StarNumber packLevel(state, {.least = 1, .most = santa::packs, .first = 1});
const StarNumber lessons(state, {.most = 3, .stays = true});
const StarNumber giftsReached(state, {.most = int(santa::gifts.size())});
const StarNumber giftsShown(state, {.most = int(santa::gifts.size())});
const StarNumber towerStep(state, {.most = santa::top});
const StarNumber climbCoins(state, {}); // paid already, and shown when the climb is over
const StarNumber packsBought(state, {});
const StoredMoment doorOpens("jollySanta_door_run_endtime");

const std::vector<Item> packTable[santa::gifts.size() + 1] = {
    {{coins, 15'000}, {joker, 2}, {dice, 4}},
    {{coins, 20'000}, {joker, 2}, {dice, 4}, {fiveCards, 3}},
    {{coins, 35'000}, {joker, 2}, {dice, 4}, {fiveCards, 3}, {twoJokers, 3}},
    {{coins, 15'000}, {joker, 2}, {dice, 4}, {fiveCards, 3}, {twoJokers, 3}, {lightning, 6}},
    {{coins, 50'000}, {joker, 2}, {dice, 4}, {fiveCards, 4}, {twoJokers, 3}, {lightning, 6}, {wand, 3}},
};

/// Fourteen landings in a hundred bring coins.
int luck() {
    constexpr int lucky = 14, rich = 4;
    if (chance::below(100) >= lucky) return 0;
    return chance::below(rich) ? 1000 : 2000;
}

void tell() {
    engine::events::post(santa::changed);
}

} // namespace

namespace santa {

void begin() {
    state.reset();
}
std::vector<Item> end() {
    auto goods = endClimb().goods;
    std::erase_if(goods, [](const Item& one) { return one.item == coins; }); // they have come with the steps
    return goods;
}

Plays worth(int all) {
    return Plays::at(1, all);
}

/// Never below a gift that is reached.
int step() {
    const int gift = giftsReached.get();
    return std::max(towerStep.get(), gift ? gifts[size_t(gift) - 1] : 0);
}
int reached() {
    return int(std::ranges::count_if(gifts, [](int each) { return each <= step(); }));
}
bool atTop() {
    return step() == top;
}

bool start() {
    if (atTop() || !tickets.get()) return false;
    climbCoins.reset(); // a killed game has left its climb open
    giftsShown.set(reached());
    tickets.change(-1);
    return true;
}

Landing land() {
    if (atTop()) return {};
    const int before = reached();
    towerStep.set(step() + 1);
    giftsReached.set(reached());
    const Landing done{.coins = luck(), .gift = reached() > before};
    if (done.coins) {
        credit({coins, done.coins});
        climbCoins.change(done.coins);
    }
    return done;
}

Won endClimb() {
    const int brought = climbCoins.get();
    Won won{.gift = reached() > giftsShown.get()};
    if (brought) won.goods.push_back({coins, brought});
    if (won.gift && (!brought || atTop())) {
        won.goods.push_back({GameItem(chance::below(dice + 1)), 1});
        credit(won.goods.back());
    }
    climbCoins.reset();
    giftsShown.set(reached());
    return won;
}

void startAgain() {
    for (const auto* each : {&giftsReached, &giftsShown, &towerStep, &climbCoins}) each->reset();
    tell();
}

const std::vector<Item>& inPack(int withGifts) {
    return packTable[std::clamp(withGifts, 0, int(gifts.size()))];
}
Product packNow() {
    return {pack, inPack(reached()), reached()};
}
void orderPack() {
    if (!doorLeft()) order(packNow());
}
void paid(const Product&) {
    packsBought.change(1);
    if (packLevel.get() < packs) {
        packLevel.change(1);
        return tell();
    }
    credit(forPacks);
    doorOpens.isIn(doorCloses);
    for (const auto* each : {&packLevel, &packsBought}) each->reset();
    startAgain();
}
int bought() {
    return packLevel.get() - 1;
}
int doorLeft() {
    return doorOpens.secondsLeft(doorCloses);
}

int lesson() {
    return lessons.get();
}
void setLesson(int to) {
    lessons.set(to);
}

} // namespace santa
