#include "games/eggs/EggSmash.h"

#include <algorithm>

#include "Young/Random.h"
#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "player/Rewards.h"

using namespace item;

namespace {

constexpr int price = 10; // tickets for a smash

StarList state("egg_smash_config");

} // namespace

const Counter eggs::tickets{{state, {.first = price}}, changed};

namespace {

const StarNumber roundNumber(state, {.least = 1, .most = 999, .first = 1}); // more than a run has time for
const StarNumber smashed(state, {.most = eggs::count, .at = 3});            // eggs, in this round
// Which prize comes out of the first one, the second ...
const StarNumber prizeOrder(state, {.least = -1, .most = eggs::count - 1, .first = -1, .times = eggs::count});
const StarNumber taken(state, {.most = 1, .times = eggs::count});
const StarNumber broken(state, {.most = 1, .times = eggs::count});
const StarNumber armed(state, {.most = 1, .at = 35});
const StarNumber lessons(state, {.most = 5, .stays = true});
const StarNumber shelf(state, {.most = 24, .stays = true}); // the bundle in front
// All bundles have been had, the last four go round.
const StarNumber again(state, {.most = 1, .stays = true, .at = 39});

constexpr Item prizes[][eggs::count] = {
    // clang-format off
    {{goldenEgg, 1}, {coins, 500}, {paintedEgg, 1}, {coins, 1000}, {undo, 1},
     {levelCoinTime, 5}, {paintedEgg, 1}, {wandTime, 5}, {lightningTime, 5}, {paintedEgg, 1}},
    {{goldenEgg, 1}, {coins, 2000}, {paintedEgg, 1}, {coins, 6000}, {lightning, 2},
     {twoJokers, 2}, {paintedEgg, 1}, {dice, 2}, {wand, 2}, {paintedEgg, 1}},
    // clang-format on
};

const std::vector<eggs::Bundle>& bundles() {
    static const std::vector<eggs::Bundle> all{
        {0, {{hammer, 5}}},
        {0, {{coins, 1000}}},
        {0, {{undo, 1}}},
        {62, {{fiveCards, 1}}},
        {0, {{undo, 2}, {coins, 8000}, {hammer, 20}}},
        {0, {{lightning, 1}}},
        {0, {{hammer, 5}}},
        {62, {{coins, 10'000}}},
        {0, {{undo, 3}, {fiveCards, 1}, {hammer, 15}}},
        {0, {{wand, 1}, {hammer, 10}}},
        {0, {{undo, 2}, {coins, 12'000}, {hammer, 30}}},
        {0, {{hammer, 10}}},
        {0, {{dice, 1}}},
        {63, {{coins, 15'000}}},
        {0, {{undo, 3}, {fiveCards, 1}, {hammer, 25}}},
        {0, {{twoJokers, 1}, {hammer, 15}}},
        {0, {{coins, 3000}}},
        {64, {{joker, 2}}},
        {0, {{undo, 4}, {coins, 20'000}, {hammer, 40}}},
        {0, {{hammer, 15}, {coins, 4000}}},
        {0, {{lightning, 2}}},
        {65, {{coins, 30'000}}},
        {0, {{hammer, 40}, {undo, 4}, {joker, 1}, {fiveCards, 1}}},
        {0, {{wand, 2}, {hammer, 20}}},
        {0, {{coins, 5000}}},
    };
    return all;
}
constexpr int lastOnce = 21, goRound = 4; // from here on the last four go round

void nextBundle() {
    const bool throughTheShop = shelf.get() >= lastOnce;
    if (throughTheShop) again.set(1);
    shelf.set(throughTheShop ? 1 : shelf.get() + 1);
    engine::events::post(eggs::changed);
}

/// The grand prize comes last, or last but one.
void deal() {
    std::vector<int> all = GetScheme(eggs::count - 1, eggs::count);
    all.insert(all.end() - (chance::below(4) ? 0 : 1), 0);
    prizeOrder.setAll(all);
    for (const StarNumber& each : {taken, broken, smashed}) each.reset();
}

std::vector<Item> contents(Item prize) {
    if (prize.item == goldenEgg) return {{anyBooster(), 1}, {anyBooster(), 1}, {coins, 2000 + 1000 * chance::below(4)}};
    if (prize.item == paintedEgg) return {{coins, 2000}, {anyBooster(), 1}};
    return {prize};
}

} // namespace

namespace eggs {

void begin() {
    if (!bundleWaits())
        for (const StarNumber* each : {&shelf, &again}) each->reset();
    state.reset();
    deal();
}
std::vector<Item> end() {
    std::vector<Item> goods;
    for (int egg = 0; egg < count && isArmed(); egg++) goods = smash(egg).goods;
    return goods;
}

Plays worth(int all) {
    return Plays::at(price, all);
}

int round() {
    return roundNumber.get();
}
bool isRich() {
    return round() % 5 == 0;
}
int nextRichRound() {
    return (round() + 4) / 5 * 5;
}

Item prize(int which) {
    return prizes[isRich()][which];
}
bool isTaken(int prize) {
    return taken.get(prize);
}
bool isBroken(int egg) {
    return broken.get(egg);
}

bool hasWorriedTicket() {
    return tickets.get() >= price;
}
bool isArmed() {
    return armed.get();
}
void arm() {
    if (isArmed() || !hasWorriedTicket()) return;
    armed.set(1);
    tickets.change(-price);
}

Smash smash(int egg) {
    if (!isArmed() || isBroken(egg)) return {};
    if (prizeOrder.get() < 0) deal();
    Smash done{.prize = std::max(prizeOrder.get(smashed.get()), 0)};
    done.goods = contents(prize(done.prize));
    std::ranges::for_each(done.goods, credit);
    armed.set(0);
    taken.set(done.prize, 1);
    broken.set(egg, 1);
    smashed.change(1);
    done.endsRound = done.prize == 0 || smashed.get() == count;
    if (done.endsRound) {
        roundNumber.change(1);
        deal();
    }
    return done;
}

Bundle bundle(int ahead) {
    const int at = shelf.get() + ahead;
    return bundles()[size_t(again.get() ? lastOnce + at % goRound : at % int(bundles().size()))];
}

bool bundleWaits() {
    constexpr int firstSold = 3;
    return !bundle().product && (again.get() || shelf.get() > firstSold);
}

std::vector<Item> takeBundle() {
    const auto [product, goods] = bundle();
    if (product) {
        order({product, goods, shelf.get()});
        return {};
    }
    std::ranges::for_each(goods, bundleWaits() ? creditPaid : credit);
    nextBundle();
    return goods;
}

Product anyOf(int product) {
    return {product, std::ranges::find(bundles(), product, &Bundle::product)->goods};
}
void paid(const Product& paidFor) {
    if (bundle().product && paidFor.note == shelf.get()) nextBundle();
}

int lesson() {
    return lessons.get();
}
void setLesson(int step) {
    lessons.set(step);
}

} // namespace eggs
