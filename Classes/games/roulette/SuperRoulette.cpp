#include "games/roulette/SuperRoulette.h"

#include "Young/Moment.h"
#include "Young/Random.h"
#include "engine/core/Events.h"
#include "player/Rewards.h"

namespace {

StarList state("super_roulette_config");

} // namespace

const Counter roulette::tickets{{state, {.first = price}}, changed};

namespace {

const StarNumber lastWon(state, {.most = roulette::sectors - 1});
const StarNumber progress(state, {.most = roulette::spinsToTenfold});
const StarNumber lastTenfold(state, {.most = roulette::sectors - 1});
const StarMoment shownAt(state, {});
const StarNumber lessons(state, {.most = 1});

constexpr Item prizes[roulette::sectors] = {
    {item::coins, 50'000}, {item::fiveCards, 1}, {item::coins, 4000}, {item::lightning, 2},
    {item::coins, 10'000}, {item::joker, 1},     {item::undo, 3},     {item::wand, 2},
};

void resetSpins() {
    progress.set(0);
    engine::events::post(roulette::changed);
}

int draw(const StarNumber& noted) {
    const int won = chance::below(roulette::sectors);
    noted.set(won);
    return won;
}

} // namespace

namespace roulette {

void begin() {
    state.reset();
    engine::events::post(changed);
}

bool HoorayShow() {
    constexpr int pause = 300; // seconds
    return superRoulette.running() && tickets.get() >= price && shownAt.secondsSince() > pause;
}
void OdrShowed() {
    shownAt.isNow();
}

Item prize(int sector) {
    return prizes[sector];
}
Item tenfold(int sector) {
    return {prizes[sector].item, 10 * prizes[sector].count};
}

std::optional<int> spin() {
    if (tickets.get() < price) return {};
    const int won = draw(lastWon);
    credit(prize(won));
    progress.change(1);
    tickets.change(-price);
    return won;
}

int spins() {
    return progress.get();
}
void refuseTenfold() {
    resetSpins();
}
void buyTenfold() {
    order({product});
}
void paid(const Product&) {
    credit(tenfold(draw(lastTenfold)));
    resetSpins();
}
int paidSector() {
    return lastTenfold.get();
}

int lesson() {
    return lessons.get();
}
void setLesson(int step) {
    lessons.set(step);
}

} // namespace roulette
