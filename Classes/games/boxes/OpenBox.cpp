#include "games/boxes/OpenBox.h"

#include <algorithm>
#include <span>

#include "Young/Random.h"
#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "passes/PaidPass.h"
#include "player/Rewards.h"

using namespace item;
using boxes::Box;

namespace {

StarList state("open_box_config");

} // namespace

const Counter boxes::tickets{{state, {.first = 2}}, changed};

namespace {

const StarNumber toOpen(state, {.least = 1, .most = boxes::most, .first = 1}); // the next box is the first, second ...
const StarNumber crowns(state, {});
const StarNumber board(state, {.most = boxes::boards - 1});
const StarNumber bought(state, {.most = int(boxpass::Bought::done)});
const StarNumber lessons(state, {.most = 6, .stays = true});
const StarNumber vipTaken(state, {.most = boxpass::length});
const StarNumber freeTaken(state, {});
const StarNumber box(state, {.most = int(Box::opened), .times = boxes::most, .at = 9});

struct Board {
    int boxes;
    Item prizes[2];
};
constexpr Board track[boxes::boards] = {
    // clang-format off
    {2, {{coins, 2000}, {lightning, 1}}},
    {3, {{coins, 2000}, {wand, 1}}},
    {3, {{coins, 2000}, {dice, 1}}},
    {4, {{coins, 2000}, {twoJokers, 1}}},
    {4, {{coins, 3000}, {lightning, 1}}},
    {5, {{coins, 3000}, {wand, 1}}},
    {5, {{coins, 3000}, {dice, 1}}},
    {6, {{coins, 3000}, {twoJokers, 1}}},
    {6, {{fiveCards, 1}, {undo, 2}}},
    {6, {{coins, 6000}, {undo, 2}}},
    {7, {{joker, 1}, {undo, 2}}},
    {7, {{coins, 6000}, {undo, 2}}},
    {7, {{coins, 6000}, {lightning, 1}}},
    {8, {{fiveCards, 1}, {wand, 1}}},
    {8, {{coins, 6000}, {dice, 1}}},
    {8, {{joker, 1}, {twoJokers, 1}}},
    {8, {{coins, 6000}, {lightning, 1}}},
    {8, {{fiveCards, 1}, {wand, 1}}},
    {8, {{coins, 6000}, {dice, 1}}},
    {8, {{joker, 1}, {twoJokers, 1}}},
    // clang-format on
};

/// How often the crown is in the next box, in percent, by the boxes that are still closed.
constexpr int crownChance[boxes::most + 1] = {0, 100, 54, 44, 15};

struct Chance {
    int percent;
    Item item;
};
constexpr Chance inABox[] = {{40, {coins, 300}}, {30, {coins, 500}}, {10, {coins, 1000}}, {20, {undo, 1}}};
constexpr Chance withTheCrown[] = {{50, {coins, 1000}}, {40, {coins, 2000}}, {10, {coins, 4000}}};

constexpr Item half[] = {{coins, 12'000}, {item::openBox, 16}, {fiveCards, 2}, {undo, 2}};

Item draw(std::span<const Chance> from) {
    int roll = chance::below(100);
    return std::ranges::find_if(from, [&](const Chance& one) { return (roll -= one.percent) < 0; })->item;
}

int closedBoxes() {
    int closed = 0;
    for (int i = 0; i < boxes::most; i++) closed += box.get(i) == int(Box::closed);
    return closed;
}

void layBoard() {
    toOpen.set(1);
    for (int i = 0; i < boxes::most; i++) box.set(i, int(i < track[board.get()].boxes ? Box::closed : Box::none));
}

/// Where nothing is left to be opened there is a new board.
const StarNumber& laid(const StarNumber& ofTheBoard) {
    if (!closedBoxes()) layBoard();
    return ofTheBoard;
}

boxpass::Bought opened(int pass) {
    return pass == boxpass::firstProduct ? boxpass::Bought::once : boxpass::Bought::twice;
}

void openPaidPass() {
    if (!::openBox.running()) return;
    const int pass = paidPass::opens(boxpass::onSale(), boxpass::secondProduct);
    if (pass) bought.set(int(opened(pass)));
}

} // namespace

namespace boxes {

void begin() {
    state.reset();
    layBoard();
    openPaidPass();
}

int ReferenceLevelId() {
    return laid(board).get();
}
std::vector<Item> boardPrizes(int which) {
    return {std::begin(track[which].prizes), std::end(track[which].prizes)};
}
Box getRevokeBoxTheunitedstatesState(int which) {
    return Box(laid(box).get(which));
}

Plays worth(int left) {
    constexpr int all = most * (most + 1) / 2; // the price of a whole board
    const int whole = left / all;
    left %= all;
    for (int plays = whole * most, price = getIntegrityNeededTicket();; plays++, price = price % most + 1) {
        if (left < price) return {plays, left, price};
        left -= price;
    }
}
int getIntegrityNeededTicket() {
    return laid(toOpen).get();
}
bool hasWorriedTicket() {
    return tickets.get() >= getIntegrityNeededTicket();
}

std::optional<Opened> open(int which) {
    constexpr int boxLesson = 3;
    if (getRevokeBoxTheunitedstatesState(which) != Box::closed || !hasWorriedTicket()) return {};
    const bool sure = lesson() == boxLesson && !board.get() && !crowns.get();
    Opened found{.goods = {}, .crown = sure || chance::percent(crownChance[closedBoxes()])};
    found.goods = {draw(found.crown ? std::span<const Chance>(withTheCrown) : inABox)};
    tickets.number.change(-getIntegrityNeededTicket()); // the screen shows it when the box has opened
    if (found.crown) {
        const int cleared = board.get();
        found.prizes = boardPrizes(cleared);
        found.great = cleared + 1 == boards;
        if (found.great) credit({coins, greatPrize});
        crowns.change(1);
        board.set((cleared + 1) % boards);
        layBoard();
    } else {
        box.set(which, int(Box::opened));
        toOpen.change(1);
    }
    std::ranges::for_each(found.goods, credit);
    std::ranges::for_each(found.prizes, credit);
    return found;
}

std::vector<Item> halfOfSale() {
    return {std::begin(half), std::end(half)};
}
std::vector<Item> wholeSale() {
    std::vector<Item> goods;
    for (const auto& [item, count] : half) goods.push_back({item, 2 * count});
    return goods;
}
void buy() {
    order({product});
}

int lesson() {
    return lessons.get();
}
void setLesson(int step) {
    lessons.set(step);
}

} // namespace boxes

namespace boxpass {

namespace {

struct Step {
    Item free, vip;
};
constexpr Step line[length] = {
    // clang-format off
    {{item::openBox, 2}, {item::openBox, 5}},
    {{lightning, 1}, {lightning, 1}},
    {{coins, 1000}, {coins, 5000}},
    {{wand, 1}, {wand, 1}},
    {{undo, 1}, {fiveCards, 1}},
    {{item::openBox, 2}, {item::openBox, 5}},
    {{dice, 1}, {dice, 1}},
    {{coins, 1000}, {coins, 5000}},
    {{twoJokers, 1}, {twoJokers, 1}},
    {{undo, 1}, {joker, 1}},
    // clang-format on
};

Item prizeOf(int step, Bought pass) {
    const auto& [item, count] = line[step].vip;
    return {item, pass >= Bought::finished ? 2 * count : count};
}
std::vector<Item> prizesOf(Bought pass) {
    std::vector<Item> all;
    for (int step = 0; step < length; step++) addTo(all, prizeOf(step, pass));
    return all;
}

bool isPaid(const Product& pass) {
    return ::openBox.running() ? checkActive() >= opened(pass.number) : paidPass::waits(pass.number);
}

/// The tenth prize of the pass ends its round.
void endRound() {
    if (checkActive() == Bought::twice) return bought.set(int(Bought::done));
    crowns.change(-length);
    vipTaken.set(0);
    freeTaken.set(0);
    bought.set(int(Bought::finished));
    openPaidPass();
}

} // namespace

Bought checkActive() {
    return Bought(bought.get());
}
bool isVip() {
    return checkActive() == Bought::once || checkActive() == Bought::twice;
}
int onSale() {
    return checkActive() == Bought::never ? firstProduct : checkActive() == Bought::finished ? secondProduct : 0;
}
void buy() {
    if (onSale()) order({onSale()});
}
void paid(const Product& pass) {
    if (isPaid(pass)) return;
    paidPass::paid(pass.number, ::openBox.left());
    if (!::openBox.running()) return;
    bought.set(int(opened(pass.number)));
    engine::events::post(boxes::crownsChanged);
}

void changeCrowns(int by) {
    crowns.change(by);
    engine::events::post(boxes::crownsChanged);
}
int getOpenHardwareCrown() {
    return crowns.get();
}
Item freePrize(int step) {
    return line[step].free;
}
Item vipPrize(int step) {
    return prizeOf(step, checkActive());
}
std::vector<Item> vipPrizes() {
    return prizesOf(checkActive());
}
std::vector<Item> bringsAgain(const Product& pass) {
    return isPaid(pass) ? prizesOf(opened(pass.number)) : std::vector<Item>();
}
int freeClaimed() {
    return freeTaken.get();
}
int vipClaimed() {
    return vipTaken.get();
}

// A crown beyond the tenth waits, too: for who buys the pass.
bool waits() {
    const int held = getOpenHardwareCrown();
    return checkActive() != Bought::done && (held != freeClaimed() || (isVip() && held != vipClaimed()));
}

std::vector<Item> claim() {
    std::vector<Item> goods;
    const int held = getOpenHardwareCrown(), reached = std::min(held, length);
    if (checkActive() == Bought::done) return goods;
    for (int step = 0; step < reached; step++) {
        if (isVip() && step >= vipClaimed()) goods.push_back(vipPrize(step));
        if (step >= freeClaimed()) goods.push_back(freePrize(step));
    }
    if (goods.empty()) return goods;
    freeTaken.set(std::max(freeClaimed(), isVip() ? reached : held));
    if (isVip()) vipTaken.set(reached);
    if (isVip() && reached == length) endRound();
    std::ranges::for_each(goods, credit);
    engine::events::post(boxes::crownsChanged);
    return goods;
}

} // namespace boxpass
