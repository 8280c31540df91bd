#include "games/maze/Maze.h"

#include <algorithm>
#include <string_view>

#include "Young/Random.h"
#include "games/maze/MazeState.h"
#include "player/Rewards.h"

namespace maze {

namespace {

// < ways in, > ways out, 1 2 3 walls, $ coins, + steps, ? a card, p a pumpkin, * any of these four.
constexpr std::string_view plans[kept::mazes] = {
    "3<33p333>3"
    "3.p.$..p>3"
    "?+3$3333>p"
    "3.3.3..3>3"
    "<<3$3333p?"
    "3.$.$..+>3"
    "3<33p33?p3",
    ">>..*2...."
    ">>2222222."
    ">>*.p.*.*2"
    "**.22*2*.2"
    ".2p2*.2.<<"
    "*2.222*22<"
    ".2*.p.*.<<",
    "<<..p.$.>>"
    ".2$2222$2$"
    "$2.+$?2.2>"
    "p?$2pp2$?p"
    ".2.2?$..2>"
    ".2$2222$2$"
    "<<.$.p.+$>",
    ".2.*.*.*.<"
    ">2*.p1*11<"
    ">2.*...1.<"
    "p2222*11*."
    ">.*.p.*.*2"
    "*22*1*11.2"
    ">>..1.*.<<",
    "<<..$p$.?>"
    ".3p3?3$33$"
    "$$.$$.$3.>"
    ".3333+3..$"
    "$$.$$.$3.>"
    ".3p3?3$33$"
    "<<..$p$.?>"};
constexpr int taughtStart = 61; // the lessons know this place, and go on until the first hop
constexpr int lastOfThem = 3, allKnown = 10;

enum Cover { covered, open, shows, taken }; // of a cell, as it's stored
enum Pose { left, right, up, down, rests = 8 };

constexpr int bonuses[] = {2000, 4000, 8000}, stepsPrices[] = {5, 15, 30};
constexpr int firstSteps = 10;

Kind anyFind() {
    constexpr Kind all[] = {Kind::coins, Kind::steps, Kind::card, Kind::pumpkin};
    const Kind kind = all[chance::below(4)];
    return kind == Kind::steps ? all[chance::below(4)] : kind; // these are rare
}

Kind kindOf(char sign) {
    constexpr std::string_view signs = ".123$+?p";
    if (sign == '*') return anyFind();
    const size_t kind = signs.find(sign);
    return kind == signs.npos ? Kind::floor : Kind(kind);
}

/// -1 for none.
int cellAt(const StarNumber& place) {
    const int row = place.get(0), column = place.get(1);
    return row < 0 || row >= rows || column < 0 ? -1 : row * columns + column;
}
void store(const StarNumber& place, int cell) {
    place.setAll(std::array{cell / columns, cell % columns});
}

int one(const std::vector<int>& of) {
    return of[size_t(chance::below(int(of.size())))];
}

Pose direction(int from, int to) {
    const int across = to % columns - from % columns;
    if (across) return across > 0 ? right : left;
    return to < from ? up : down;
}

Item coinsOrUndo() {
    const int amount = 100 + 100 * chance::below(5);
    return chance::percent(96) ? Item{item::coins, amount} : Item{item::undo, 1};
}

Item drawCard() {
    if (chance::percent(40)) return {item::coins, 100 + 100 * chance::below(10)};
    if (chance::percent(80)) return {item::mazeMoves, 1 + chance::below(5)};
    if (chance::percent(85)) return {item::undo, 1};
    if (chance::percent(90)) return {item::dice, 1};
    return {chance::percent(95) ? item::lightning : item::wand, 1};
}

/// With its like, or in the first free place.
void keep(Item more) {
    int place = 0;
    while (place < places && kept::found.get(place) >= 0 && kept::found.get(place) != more.item) place++;
    if (place == places) place = 0;
    kept::found.set(place, more.item);
    kept::foundCount.change(place, more.count);
}

void nextLevel() {
    kept::level.set(kept::level.get() % kept::mazes + 1);
    kept::steps.number.set(firstSteps);
    kept::pose.set(rests + down);
    kept::panda.setAll(std::array{-1, -1});
    kept::way.setAll(std::array{-1, -1});
    kept::covers.reset();
}

} // namespace

Maze::Maze() {
    lay();
}

void Maze::lay() {
    if (kept::level.get() < 1 || kept::level.get() > kept::mazes) kept::state.reset();
    if (!kept::lessons.get()) kept::lessons.set(allKnown); // who finds the way here alone needs none
    const bool started = kept::started.get();
    if (!started) kept::covers.reset();
    const std::string_view plan = plans[kept::level.get() - 1];
    std::vector<int> in, out;
    for (int i = 0; i < cells; i++) {
        kinds[size_t(i)] = kindOf(plan[size_t(i)]);
        if (plan[size_t(i)] == '<') in.push_back(i);
        if (plan[size_t(i)] == '>') out.push_back(i);
    }
    const int stands = panda();
    const bool goesOn =
        started && stands >= 0 && !isWall(kinds[size_t(stands)]) && std::ranges::count(out, cellAt(kept::way)) > 0;
    if (!goesOn) {
        const bool taught = !started && kept::lessons.get() <= lastOfThem && plan[taughtStart] == '<';
        store(kept::panda, taught ? taughtStart : one(in));
        store(kept::way, one(out));
    }
    kinds[size_t(cellAt(kept::way))] = Kind::exit;
    uncover(panda());
}

Phase Maze::phase() const {
    if (!kept::started.get() && !ready) return Phase::waits;
    if (panda() == cellAt(kept::way)) return Phase::outside;
    return steps() ? Phase::hops : Phase::stuck;
}

int Maze::stage() const {
    return kept::stage.get();
}
int Maze::panda() const {
    return cellAt(kept::panda);
}
bool Maze::looksLeft() const {
    return kept::pose.get() % 4 == left;
}
int Maze::steps() const {
    return kept::steps.get();
}
bool Maze::isOpen(int cell) const {
    return kept::covers.get(cell) != covered;
}

Kind Maze::at(int cell) const {
    const Kind kind = kinds[size_t(cell)];
    const int cover = kept::covers.get(cell);
    return cover == shows || (cover == open && isWall(kind)) ? kind : Kind::floor;
}

std::vector<Item> Maze::found() const {
    std::vector<Item> all;
    for (int i = 0; i < places; i++)
        if (const int count = kept::foundCount.get(i); count && kept::found.get(i) >= 0)
            all.push_back({GameItem(kept::found.get(i)), count});
    return all;
}

bool Maze::start() {
    if (phase() != Phase::waits || kept::tickets.get() < price) return false;
    ready = true;
    if (steps() < firstSteps) kept::steps.number.set(firstSteps);
    return true;
}

Maze::Hop Maze::hop(int to) {
    if (phase() != Phase::hops || to == panda() || !isOpen(to) || isWall(kinds[size_t(to)])) return {};
    if (!kept::started.get()) kept::tickets.change(-price);
    kept::started.set(1);
    kept::steps.change(-1);
    kept::pose.set(direction(panda(), to));
    store(kept::panda, to);
    Hop done{.made = true, .found = at(to)};
    if (done.found != Kind::floor) done.got = take(to);
    done.opened = uncover(to);
    return done;
}

/// What lies there is the player's, or joins what they have found.
Item Maze::take(int cell) {
    kept::covers.set(cell, taken);
    Item got{};
    switch (kinds[size_t(cell)]) {
        case Kind::coins:
            got = coinsOrUndo();
            break;
        case Kind::steps:
            got = {item::mazeMoves, 1 + chance::below(5)};
            break;
        case Kind::card:
            got = drawCard();
            break;
        case Kind::pumpkin:
            got = {item::pumpkin, 1};
            break;
        case Kind::exit:
            if (isLast()) got = {item::coins, bonus()};
            break;
        default:
            break;
    }
    if (got.item == item::mazeMoves)
        kept::steps.change(got.count);
    else if (got.count)
        keep(got);
    return got;
}

std::vector<int> Maze::uncover(int cell) {
    const int row = cell / columns, column = cell % columns;
    std::vector<int> around{cell};
    if (row < rows - 1) around.push_back(cell + columns);
    if (row > 0) around.push_back(cell - columns);
    if (column < columns - 1) around.push_back(cell + 1);
    if (column > 0) around.push_back(cell - 1);
    auto covers = kept::covers.all();
    std::erase_if(around, [&](int next) { return covers[size_t(next)] != covered; });
    for (const int next : around) {
        const Kind kind = kinds[size_t(next)];
        covers[size_t(next)] = kind == Kind::floor || isWall(kind) ? open : shows;
    }
    kept::covers.setAll(covers);
    return around;
}

int Maze::stepsPrice() const {
    return stepsPrices[stage()];
}
bool Maze::buySteps() {
    if (phase() != Phase::stuck || kept::tickets.get() < stepsPrice()) return false;
    kept::tickets.change(-stepsPrice());
    kept::steps.change(moreSteps);
    return true;
}
void Maze::giveUp() {
    if (phase() == Phase::stuck) endSeries();
}

int Maze::bonus() const {
    return bonuses[stage()];
}
bool Maze::isLast() const {
    return stage() == inARow - 1;
}
void Maze::goOn() {
    if (phase() != Phase::outside || isLast()) return;
    keep({item::coins, bonus()});
    kept::stage.change(1);
    nextLevel();
    lay();
}

std::vector<Item> Maze::collect() {
    if (phase() != Phase::outside) return {};
    const auto all = found();
    for (const Item& each : all) {
        credit(each);
        if (each.item == item::pumpkin) kept::stash.change(each.count);
    }
    endSeries();
    return all;
}

void Maze::endSeries() {
    ready = false;
    kept::started.set(0);
    kept::stage.set(0);
    kept::found.reset();
    kept::foundCount.reset();
    nextLevel();
    lay();
}

} // namespace maze
