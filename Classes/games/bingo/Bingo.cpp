#include "games/bingo/Bingo.h"

#include <algorithm>
#include <numeric>

#include "Young/Moment.h"
#include "Young/Random.h"
#include "engine/core/Events.h"
#include "engine/store/Store.h"
#include "player/Rewards.h"

using namespace item;

namespace {

constexpr int mostCards = 2;

StarList state("panda_bingo_config");

} // namespace

const Counter bingo::tickets{{state, {.first = price}}, changed};

namespace {

const StarNumber roundNumber(state, {.least = 1, .most = bingo::rounds, .first = 1});
const StarNumber unused(state, {.times = 2});
const StarNumber lessons(state, {.most = 9, .stays = true});
const StarNumber shelf(state, {.most = bingo::steps - 1, .stays = true});
const StarNumber unusedToo(state, {});
const StarNumber balls(state, {.most = bingo::highest, .times = bingo::highest});
const StarNumber numbers(state, {.most = bingo::highest, .times = mostCards * bingo::cells});
const StarNumber marks(state, {.most = 1, .times = mostCards * bingo::cells});
const StoredMoment dayPackSold("shop_run_endtime");

const std::vector<Item> prizeTable[bingo::rounds] = {
    {{coins, 1500}, {lightning, 1}},
    {{coins, 3000}, {wand, 1}},
    {{coins, 5000}, {dice, 1}},
    {{coins, 10'000}, {joker, 1}, {undo, 2}},
    {{coins, 3000}, {lightning, 2}},
    {{coins, 4000}, {wand, 2}},
    {{coins, 5000}, {dice, 2}},
    {{coins, 10'000}, {fiveCards, 2}, {twoJokers, 1}},
    {{coins, 4000}, {lightning, 2}},
    {{coins, 6000}, {wand, 2}},
    {{coins, 8000}, {dice, 2}, {twoJokers, 2}},
    {{coins, 20'000}, {fiveCards, 1}, {joker, 1}},
};
const std::vector<Item> grand{{coins, 77'777}, {joker, 5}, {fiveCards, 5}};

constexpr int corner = bingo::side - 1, last = bingo::cells - 1;
using Line = std::array<int, bingo::side>;

/// Rows, columns, both diagonals, and the corners, where one counts twice.
std::vector<Line> makeLines() {
    std::vector<Line> all;
    for (int i = 0; i < bingo::side; i++) {
        Line row, column;
        for (int k = 0; k < bingo::side; k++) {
            row[size_t(k)] = i * bingo::side + k;
            column[size_t(k)] = k * bingo::side + i;
        }
        all.push_back(row);
        all.push_back(column);
    }
    all.push_back({0, 6, 12, 18, 24});
    all.push_back({4, 8, 12, 16, 20});
    all.push_back({0, corner, last - corner, last, last});
    return all;
}

const std::vector<Line>& allLines() {
    static const auto all = makeLines();
    return all;
}

int placeOf(int card, int cell) {
    return card * bingo::cells + cell;
}

/// Five of each fifteen, in any order; what falls on the middle is left out.
void deal(int card) {
    std::vector<int> all;
    for (int from = 0; from < bingo::highest; from += bingo::highest / bingo::side)
        for (const int which : GetScheme(bingo::side, bingo::highest / bingo::side + 1)) all.push_back(from + which);
    std::ranges::shuffle(all, chance::generator());
    all[bingo::middle] = 0;
    auto both = numbers.all();
    std::ranges::copy(all, both.begin() + placeOf(card, 0));
    numbers.setAll(both);
}

void dealMissing() {
    for (int card = 0; card < bingo::cards(); card++)
        for (int cell = 0; cell < bingo::cells; cell++)
            if (cell != bingo::middle && !numbers.get(placeOf(card, cell))) deal(card);
}

void goToStep(int which) {
    shelf.set(which % bingo::steps);
    engine::events::post(bingo::changed);
}

void win(bingo::Draw& done) {
    done.wins = true;
    done.goods = bingo::prizes(done.round);
    done.champion = done.round == bingo::rounds;
    std::ranges::for_each(done.goods, credit);
    if (done.champion) std::ranges::for_each(grand, credit);
    roundNumber.set(done.champion ? 1 : done.round + 1);
    for (const auto* row : {&balls, &numbers, &marks}) row->reset();
}

} // namespace

namespace bingo {

void begin() {
    state.reset();
    if (step() <= soldStep) shelf.reset(); // what has been paid for waits
}

int round() {
    return roundNumber.get();
}
int cards() {
    return cardsOf(round());
}
const std::vector<Item>& prizes(int round) {
    return prizeTable[std::clamp(round, 1, rounds) - 1];
}
const std::vector<Item>& grandPrize() {
    return grand;
}

int number(int card, int cell) {
    dealMissing();
    return numbers.get(placeOf(card, cell));
}
bool isMarked(int card, int cell) {
    return cell == middle || marks.get(placeOf(card, cell));
}
std::vector<int> drawn() {
    auto all = balls.all();
    std::erase(all, 0);
    return all;
}

std::vector<int> left() {
    std::vector<int> all(highest);
    std::iota(all.begin(), all.end(), 1);
    const auto before = drawn();
    std::erase_if(all, [&](int ball) { return std::ranges::find(before, ball) != before.end(); });
    return all;
}

Lines lines(int card) {
    Lines full{};
    for (const Line& line : allLines())
        if (std::ranges::all_of(line, [card](int cell) { return isMarked(card, cell); }))
            for (const int cell : line) full[size_t(cell)] = true;
    return full;
}
bool isWon(int card) {
    return std::ranges::any_of(lines(card), std::identity());
}

Draw draw() {
    if (tickets.get() < price) return {};
    dealMissing();
    Draw done{.round = round()};
    const auto inside = left();
    if (!inside.empty()) {
        done.ball = inside[size_t(chance::below(int(inside.size())))];
        balls.set(int(drawn().size()), done.ball);
    }
    bool all = true;
    for (int card = 0; card < cards(); card++) {
        const bool open = !isWon(card); // else it takes no more marks
        for (int cell = 0; cell < cells && open; cell++) {
            if (cell == middle || number(card, cell) != done.ball) continue;
            done.hit[size_t(card)] = cell;
            marks.set(placeOf(card, cell), 1);
        }
        done.lines[size_t(card)] = lines(card);
        all = all && isWon(card);
    }
    if (all || inside.empty()) win(done);
    tickets.change(-price);
    return done;
}

bool hasDayPack() {
    return dayPackSold.secondsSince() >= EventRun::day;
}
void packPaid(const Product& pack) {
    if (pack.number == dayPack) dayPackSold.isNow();
    engine::events::post(changed);
}

int step() {
    return shelf.get();
}
const std::vector<Item>& inStep(int which) {
    static const std::vector<Item> all[steps] = {
        {{item::bingo, 20}},
        {{coins, 2000}, {undo, 2}},
        {{coins, 50'000}},
        {{item::bingo, 400}},
        {{lightning, 2}, {wand, 2}, {dice, 2}, {twoJokers, 2}},
    };
    return all[which];
}
Product stepPack() {
    return {81, inStep(soldStep)};
}
int productOf(int which) {
    return which == soldStep ? stepPack().number : 0;
}
void stepPaid(const Product&) {
    if (step() <= soldStep) goToStep(soldStep + 1); // it may have been ordered in the last run
}
std::vector<Item> takeStep() {
    const int now = step();
    if (productOf(now)) {
        order(stepPack());
        return {};
    }
    std::ranges::for_each(inStep(now), now > soldStep ? creditPaid : credit);
    goToStep(now + 1);
    return inStep(now);
}

int lesson() {
    return lessons.get();
}
void setLesson(int step) {
    lessons.set(step);
}

} // namespace bingo
