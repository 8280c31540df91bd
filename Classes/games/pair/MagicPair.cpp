#include "games/pair/MagicPair.h"

#include <algorithm>

#include "Young/Moment.h"
#include "engine/core/Events.h"
#include "player/CoinsService.h"

namespace {

StarList state("maigic_pair_config");
const StarNumber boosters(state, {.first = 2});
const StarNumber journey[] = {{state, {.least = 1, .most = Path::boards, .first = 1}}, // by Path::Number
                              {state, {.most = 1}},
                              {state, {.most = 1'000'000, .first = 30}}};
const StarMoment shown(state, {.stays = true});
const StarNumber lessons(state, {.most = 1, .stays = true});

// The open board.
StarList table("magic_pair_board");
const StarNumber tries(table, {.most = 99});
const StarNumber turned(table, {.least = PairBoard::none, .most = PairBoard::most - 1, .first = PairBoard::none});
const StarNumber tiles(table, {.least = PairBoard::gone,
                               .most = PairBoard::most / 2 - 1,
                               .first = PairBoard::gone,
                               .times = PairBoard::most});

void keep(const PairBoard& board) {
    tries.set(board.tries);
    turned.set(board.turned);
    tiles.setAll(board.tiles);
    if (board.isCleared()) pair::way.win();
}

} // namespace

namespace pair {

void begin() {
    state.reset();
    table.reset();
    engine::events::post(changed);
}

const Path way{
    .event = magicPair,
    .changed = changed,
    .ticket = item::pairTicket,
    .chest = "magic_pair_chest",
    .get = [](Path::Number which) { return journey[which].get(); },
    .set = [](Path::Number which, int value) { journey[which].set(value); },
    .begin = [] { features::beginAnew(magicPair, begin); },
    .isOpen = [] { return !board().tiles.empty(); },
    .deal = [](int number) { keep(PairBoard::deal(number)); },
    .leave = leave,
};

bool HoorayShow() {
    constexpr int apart = 900;
    return shown.secondsSince() > apart && way.isDue();
}
void OdrShowed() {
    shown.isNow();
}

PairBoard board() {
    PairBoard open{.tries = tries.get(), .turned = turned.get()};
    const int size = PairBoard::kind(way.get(Path::board)).size();
    for (int i = 0; i < size; i++) open.tiles.push_back(tiles.get(i));
    // One whose like is missing would never go.
    for (int& tile : open.tiles)
        if (std::ranges::count(open.tiles, tile) % 2) tile = PairBoard::gone;
    if (open.turned >= size || (open.turned != PairBoard::none && open.tiles[size_t(open.turned)] == PairBoard::gone))
        open.turned = PairBoard::none;
    if (open.isCleared()) open.tiles.clear();
    return open;
}

PairBoard::Turn turn(int tile) {
    PairBoard open = board();
    const auto done = open.turn(tile);
    if (done != PairBoard::nothing) keep(open);
    return done;
}

void leave() {
    table.reset();
}

bool buyTries() {
    constexpr int more = 3;
    if (!board().isStuck() || CoinsService::count() < triesPrice || !CoinsService::pay(triesPrice)) return false;
    tries.set(more);
    return true;
}

int finders() {
    return boosters.get();
}

std::optional<std::pair<int, int>> find() {
    PairBoard open = board();
    const auto found = open.find();
    if (!found || (finders() < 1 && CoinsService::count() < finderPrice)) return {};
    if (finders() > 0)
        boosters.change(-1);
    else if (!CoinsService::pay(finderPrice))
        return {};
    keep(open);
    return found;
}

int lesson() {
    return lessons.get();
}
void setLesson(int step) {
    lessons.set(step);
}

} // namespace pair
