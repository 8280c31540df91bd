#include "passes/boxes/OpenBox.h"

#include <algorithm>
#include <span>

#include "Young/Random.h"
#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "made/names/boxes.h"
#include "made/texts/features/open_box.h"
#include "passes/boxes/BoxPopups.h"
#include "passes/boxes/LayerOpenToken.h"
#include "player/Rewards.h"

using namespace item;
using boxes::Box;

namespace {

enum Slot { tickets, toOpen, crowns, board, bought, lessons, vipTaken, freeTaken, unused, box };
StarList state("open_box_config",
               {
                   {.first = 2},
                   {.least = 1, .most = boxes::most, .first = 1}, // the next box is the first, second ...
                   {},
                   {.most = boxes::boards - 1},
                   {.most = int(boxpass::Bought::done)},
                   {.most = 6, .stays = true},
                   {.most = boxpass::length},
                   {},
                   {},
                   {.most = int(Box::opened), .times = boxes::most},
               });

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
std::vector<Item> twoHalves() {
    std::vector<Item> goods;
    for (const auto& [item, count] : half) goods.push_back({item, 2 * count});
    return goods;
}

Item draw(std::span<const Chance> from) {
    int roll = chance::below(100);
    return std::ranges::find_if(from, [&](const Chance& one) { return (roll -= one.percent) < 0; })->item;
}

int closedBoxes() {
    int closed = 0;
    for (int i = 0; i < boxes::most; i++) closed += state.get(box + i) == int(Box::closed);
    return closed;
}

void layBoard() {
    state.set(toOpen, 1);
    for (int i = 0; i < boxes::most; i++)
        state.set(box + i, int(i < track[state.get(board)].boxes ? Box::closed : Box::none));
}

/// The stored board, or a new one where nothing is left to be opened.
const StarList& laid() {
    if (!closedBoxes()) layBoard();
    return state;
}

void begin() {
    state.reset();
    layBoard();
}

void add(Slot what, int by, const char* event) {
    state.change(what, by);
    engine::events::post(event);
}

/// Boards of eight boxes follow the one that is being opened.
Plays worth(int left) {
    constexpr int all = boxes::most * (boxes::most + 1) / 2; // the price of a whole board
    const int boards = left / all;
    left %= all;
    for (int plays = boards * boxes::most, price = boxes::getIntegrityNeededTicket();;
         plays++, price = price % boxes::most + 1) {
        if (left < price) return {plays, left, price};
        left -= price;
    }
}

constexpr int sale = 82, passes = 83; // the products; the second pass is the next one

boxpass::Bought opened(const Product& pass) {
    return pass.number == passes ? boxpass::Bought::once : boxpass::Bought::twice;
}

void passPaid(const Product& pass) {
    state.set(bought, std::max(state.get(bought), int(opened(pass))));
    engine::events::post(boxes::crownsChanged);
}

} // namespace

const Feature openBox{
    .name = {txt::open_box::open_box},
    .run = {.type = EActivitiesType::openBox, .lasts = 6 * EventRun::day, .begins = begin},
    .tickets = {boxes::ticket, [](int by) { add(tickets, by, boxes::changed); }, worth},
    .icons = {{.turn = 24,
               .layout = res::open_box_home_icon,
               .press = LayerOpenToken::open,
               .teach = LayerOpenToken::teachIcon,
               .teachTurn = 22}},
    .tokens = {.cards = 2, .each = boxes::getIntegrityNeededTicket},
    .quitRow = res::open_box_quit_row,
    .items = {{item::openBox, [](GameItem, int by) { add(tickets, by, boxes::changed); }, boxes::ticket,
               boxes::changed},
              {crown, [](GameItem, int by) { add(crowns, by, boxes::crownsChanged); }, boxpass::getOpenHardwareCrown,
               boxes::crownsChanged}},
    .sales = {{.products = {{sale, twoHalves()}}, .offer = res::LayerOpenBoxSale},
              {.products = {{passes}, {passes + 1}},
               .brings = [](const Product& pass) { return boxpass::bringsAgain(opened(pass)); },
               .paid = passPaid,
               .bought = LayerOpenMany_to_manyMenuPassComplete::open,
               .offer = res::LayerOpenBoxQuestPassBuy,
               .ofARun = true}},
    .ticketRow = res::open_box_win_row,
};

namespace boxes {

int ReferenceLevelId() {
    return laid().get(board);
}
std::vector<Item> boardPrizes(int which) {
    return {std::begin(track[which].prizes), std::end(track[which].prizes)};
}
Box getRevokeBoxTheunitedstatesState(int which) {
    return Box(laid().get(box + which));
}

int ticket() {
    return state.get(tickets);
}
int getIntegrityNeededTicket() {
    return laid().get(toOpen);
}
bool hasWorriedTicket() {
    return ticket() >= getIntegrityNeededTicket();
}

std::optional<Opened> open(int which) {
    constexpr int boxLesson = 3;
    if (getRevokeBoxTheunitedstatesState(which) != Box::closed || !hasWorriedTicket()) return {};
    const bool sure = lesson() == boxLesson && !state.get(board) && !state.get(crowns);
    Opened found{.goods = {}, .crown = sure || chance::percent(crownChance[closedBoxes()])};
    found.goods = {draw(found.crown ? std::span<const Chance>(withTheCrown) : inABox)};
    state.change(tickets, -getIntegrityNeededTicket());
    if (found.crown) {
        const int cleared = state.get(board);
        found.prizes = boardPrizes(cleared);
        found.great = cleared + 1 == boards;
        if (found.great) credit({coins, greatPrize});
        state.change(crowns, 1);
        state.set(board, (cleared + 1) % boards);
        layBoard();
    } else {
        state.set(box + which, int(Box::opened));
        state.change(toOpen, 1);
    }
    std::ranges::for_each(found.goods, credit);
    std::ranges::for_each(found.prizes, credit);
    return found;
}

std::vector<Item> halfOfSale() {
    return {std::begin(half), std::end(half)};
}
void buy() {
    order({sale});
}

int lesson() {
    return state.get(lessons);
}
void setLesson(int step) {
    state.set(lessons, step);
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

bool isVip() {
    return checkActive() == Bought::once || checkActive() == Bought::twice;
}

Item prizeOf(int step, Bought pass) {
    const auto& [item, count] = line[step].vip;
    return {item, pass >= Bought::finished ? 2 * count : count};
}
std::vector<Item> prizesOf(Bought pass) {
    std::vector<Item> all;
    for (int step = 0; step < length; step++) addTo(all, prizeOf(step, pass));
    return all;
}

/// The tenth prize of the pass ends its round.
void endRound() {
    if (checkActive() == Bought::twice) return state.set(bought, int(Bought::done));
    state.change(crowns, -length);
    state.set(vipTaken, 0);
    state.set(freeTaken, 0);
    state.set(bought, int(Bought::finished));
}

} // namespace

Bought checkActive() {
    return Bought(state.get(bought));
}
int onSale() {
    return checkActive() == Bought::never ? passes : checkActive() == Bought::finished ? passes + 1 : 0;
}
void buy() {
    if (onSale()) order({onSale()});
}

int getOpenHardwareCrown() {
    return state.get(crowns);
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
std::vector<Item> bringsAgain(Bought paid) {
    return checkActive() >= paid ? prizesOf(paid) : std::vector<Item>();
}
int freeClaimed() {
    return state.get(freeTaken);
}
int vipClaimed() {
    return state.get(vipTaken);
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
    state.set(freeTaken, std::max(freeClaimed(), isVip() ? reached : held));
    if (isVip()) state.set(vipTaken, reached);
    if (isVip() && reached == length) endRound();
    std::ranges::for_each(goods, credit);
    return goods;
}

} // namespace boxpass
