#include "games/town/DiceTown.h"

#include <algorithm>
#include <numeric>

#include "Young/Moment.h"
#include "Young/Random.h"
#include "engine/core/Events.h"
#include "events/board/DiceTickets.h"
#include "player/Rewards.h"

using namespace item;
using town::Found;

namespace {

constexpr int firstDice = 3, basePrize = 40'000;
constexpr int prices[town::houses] = {3000,   8000,   8000,   8000,   10'000, 10'000,
                                      10'000, 13'000, 13'000, 13'000, 18'000, 25'000};

const StoredNumber ticketsWon("monopoly_ticket");
const StoredNumber place("monopoly_user_pos", 0, {0, town::squares - 1});
const StoredNumber cashLeft("monopoly_cash_count");
const StoredNumber finished("monopoly_finish_count", 0, {0, town::houses});
const StoredNumber extraPrize("monopoly_extra_coin");
const StoredMoment lastShown("monopoly_showtime");

struct Present {
    int item, count, open;
};
/// Without any, all are open.
const StarRecords<Present> presents(
    "monopoly_presents", {{.most = monopolyDice}, {.least = 1, .most = 3000, .first = 1}, {.most = 1, .first = 1}},
    {town::boxes, town::boxes});

// What lies on the squares. The others hold nothing but the cash of every step.
struct Square {
    int number;
    Found found;
};
const Square special[] = {
    {0, {.cash = 3000}},
    {1, {.goods = {lightning, 1}}},
    {3, {.byChance = true}},
    {9, {.goods = {coins, 1000}}},
    {11, {.goods = {joker, 1}}},
    {12, {.presents = true}},
    {14, {.byChance = true}},
    {17, {.goods = {coins, 1500}}},
    {21, {.goods = {fiveCards, 1}}},
    {23, {.goods = {coins, 1500}}},
};
const Found cards[] = {
    {.cash = 8000, .byChance = true},
    {.goods = {monopolyDice, 1}, .byChance = true},
    {.prize = 5000, .byChance = true},
};

void layFirstStone(int withDice = firstDice) {
    for (const auto* number : {&place, &cashLeft, &finished, &extraPrize}) number->set(0);
    town::dice.number.set(withDice);
    presents.set({});
    engine::events::post(town::changed);
}

int amountOf(int item) {
    if (item == coins) return 2000 + chance::below(600);
    if (item == livesTime) return 30;
    return lightningTime <= item && item <= twoJokersTime ? 10 + chance::below(6) : 1;
}

void wrapPresents() {
    auto all = presents.get();
    for (auto& [item, count, open] : all) {
        item = chance::below(monopolyDice + 1);
        count = amountOf(item);
        open = 0;
    }
    presents.set(all);
}

Found landOn(int square) {
    const auto at = std::ranges::find(special, square, &Square::number);
    if (at == std::end(special)) return {};
    const Found found = at->found.byChance ? cards[chance::below(int(std::size(cards)))] : at->found;
    cashLeft.change(found.cash);
    extraPrize.change(found.prize);
    if (found.goods.count) credit(found.goods);
    if (found.presents) wrapPresents();
    return found;
}

} // namespace

namespace town {

const StoredCounter dice{StoredNumber("monopoly_dice_count", firstDice), changed};

void begin() {
    layFirstStone();
}
std::vector<Item> end() {
    std::vector<Item> goods;
    for (int box = 0; box < boxes; box++) addTo(goods, open(box));
    while (canBuild())
        for (const Item& brought : build()) addTo(goods, brought);
    addTo(goods, {coins, collect()});
    return goods;
}

int tickets() {
    return ticketsWon.get();
}
void addTickets(int by) {
    ticketsWon.change(by);
}
int cash() {
    return cashLeft.get();
}
int square() {
    return place.get();
}
int built() {
    return finished.get();
}

void changeTickets() {
    diceTickets.exchange(ticketsWon, dice);
}

bool canThrow() {
    return dice.get() > 0 && !isComplete() && !canBuild() && !picksLeft();
}

Throw roll() {
    if (!canThrow()) return {};
    constexpr int leastCash = 185, moreCash = 30;
    Throw done{.from = square()};
    for (int& face : done.faces) face = 1 + chance::below(6);
    const int walked = (done.from + done.walks()) % squares;
    const bool flies = walked == plane;
    done.steps.resize(size_t(done.walks() + (flies ? lands - plane : 0)));
    for (int& step : done.steps) step = leastCash + chance::below(moreCash);
    dice.change(-1);
    cashLeft.change(std::accumulate(done.steps.begin(), done.steps.end(), 0));
    place.set(flies ? lands : walked);
    done.found = landOn(place.get());
    return done;
}

int picksLeft() {
    const auto all = presents.get();
    return std::max(picks - int(std::ranges::count(all, 1, &Present::open)), 0);
}
Item present(int box) {
    const auto [item, count, open] = presents.get()[size_t(box)];
    return {GameItem(item), count};
}
bool isOpen(int box) {
    return presents.get()[size_t(box)].open;
}
Item open(int box) {
    if (!picksLeft() || isOpen(box)) return {coins, 0};
    auto all = presents.get();
    all[size_t(box)].open = 1;
    presents.set(all);
    credit(present(box));
    return present(box);
}

int price(int house) {
    return prices[house];
}
bool canBuild() {
    return !isComplete() && cash() >= price(built());
}
std::vector<Item> build() {
    if (!canBuild()) return {};
    const std::vector<Item> brought{{coins, 2000}, {GameItem(chance::below(twoJokers)), 1}, {monopolyDice, 1}};
    cashLeft.change(-price(built()));
    finished.change(1);
    std::ranges::for_each(brought, credit);
    return brought;
}

int grandPrize() {
    return basePrize + extraPrize.get();
}
bool isComplete() {
    return built() == houses;
}
int collect() {
    if (!isComplete()) return 0;
    const int prize = grandPrize();
    layFirstStone(std::max(dice.get(), firstDice));
    credit({coins, prize});
    return prize;
}

bool HoorayShow() {
    constexpr int news = 3 * EventRun::day - 15, often = 720;
    const int left = diceTown.left();
    const bool hasReason = left > news || ticketsWon.get() == diceTickets.price;
    return left > 0 && hasReason && lastShown.secondsSince() > often;
}
void OdrShowed() {
    lastShown.isNow();
}

} // namespace town
