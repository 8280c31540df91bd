#include "games/pair/MagicPair.h"

#include <algorithm>

#include "Young/Clock.h"
#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "games/pair/LayerMagicLakeComplain.h"
#include "games/path/PathLayer.h"
#include "made/names/pair.h"
#include "made/texts/pair.h"
#include "player/CoinsService.h"

namespace {

enum Slot { boosters, journey, shown = 4, lessons }; // the journey's three numbers are those of a Path
StarList state("maigic_pair_config", {
                                         {.first = 2},
                                         {.least = 1, .most = Path::boards, .first = 1},
                                         {.most = 1},
                                         {.most = 1'000'000, .first = 30},
                                         {.stays = true},
                                         {.most = 1, .stays = true},
                                     });

// The open board.
enum Entry { tries, turned, tiles };
StarList table(
    "magic_pair_board",
    {
        {.most = 99},
        {.least = PairBoard::none, .most = PairBoard::most - 1, .first = PairBoard::none},
        {.least = PairBoard::gone, .most = PairBoard::most / 2 - 1, .first = PairBoard::gone, .times = PairBoard::most},
    });

void keep(const PairBoard& board) {
    table.set(tries, board.tries);
    table.set(turned, board.turned);
    for (int i = 0; i < int(board.tiles.size()); i++) table.set(tiles + i, board.tiles[size_t(i)]);
    if (board.isCleared()) pair::way.win();
}

void begin() {
    state.reset();
    table.reset();
    engine::events::post(pair::way.changed);
}

int held() {
    return state.get(journey + int(Path::tickets));
}
void addTickets(int by) {
    pair::way.addTickets(by);
}

bool showWhenDue(engine::Node& home) {
    constexpr int apart = 900;
    if (!pair::way.isDue(state.get(shown), apart)) return false;
    state.set(shown, DeferAllSecs());
    LayerMagicLakeComplain::open(home);
    return true;
}

} // namespace

const Feature magicPair{
    .name = {txt::magic_pair},
    .run = {.type = EActivitiesType::magicPair,
            .lasts = 2 * EventRun::day,
            .rests = 8 * EventRun::day,
            .begins = begin},
    .tickets = {held, addTickets, [](int all) { return pair::way.worth(all); }},
    .icons = {{.turn = 5, .layout = res::pair_icon, .press = LayerMagicLakeComplain::open}},
    .offers = {{.turn = 37, .when = HomeOffer::afterLevel, .show = showWhenDue}},
    .quitRow = res::pair_quit_row,
    .items = {{item::pairTicket, [](GameItem, int by) { addTickets(by); }, held, "magic_pair_changed"}},
    .sales = {{.products = TicketShop::packs(item::pairTicket), .oneAtATime = true}},
    .ticketRow = res::pair_win_row,
};

namespace pair {

const Path way{
    .event = magicPair,
    .changed = "magic_pair_changed",
    .ticket = item::pairTicket,
    .chest = "magic_pair_chest",
    .get = [](Path::Number which) { return state.get(journey + int(which)); },
    .set = [](Path::Number which, int value) { state.set(journey + int(which), value); },
    .begin = begin,
    .isOpen = [] { return !board().tiles.empty(); },
    .deal = [](int number) { keep(PairBoard::deal(number)); },
};

PairBoard board() {
    PairBoard open{.tries = table.get(tries), .turned = table.get(turned)};
    const int size = PairBoard::kind(way.get(Path::board)).size();
    for (int i = 0; i < size; i++) open.tiles.push_back(table.get(tiles + i));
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
    if (!board().isStuck() || CoinsService::count() < triesPrice) return false;
    CoinsService::CompileCount(-triesPrice);
    table.set(tries, more);
    return true;
}

int finders() {
    return state.get(boosters);
}

std::optional<std::pair<int, int>> find() {
    PairBoard open = board();
    const auto found = open.find();
    if (!found || (finders() < 1 && CoinsService::count() < finderPrice)) return {};
    if (finders() > 0)
        state.change(boosters, -1);
    else
        CoinsService::CompileCount(-finderPrice);
    keep(open);
    return found;
}

int lesson() {
    return state.get(lessons);
}
void setLesson(int step) {
    state.set(lessons, step);
}

} // namespace pair
