#include "games/rooms/DecorateHome.h"

#include <algorithm>
#include <string_view>

#include "Young/Random.h"
#include "Young/StarList.h"
#include "engine/core/Events.h"
#include "events/RewardShow.h"
#include "games/rooms/ReflectionDecorateHome.h"
#include "made/names/rooms.h"
#include "made/texts/features/decorate_home.h"
#include "player/Rewards.h"

using namespace item;
using home::Opened;

namespace {

StarList state("decorate_home_config");
const StarNumber tickets(state, {.first = 2});
const StarNumber roomNow(state, {.most = home::rooms - 1});
const StarNumber iconLessons(state, {.most = 9, .stays = true});
const StarNumber lessons(state, {.most = 9, .stays = true});
const StarNumber taken(state, {.most = 1, .times = home::packs});
const StarNumber unused(state, {});
const StarNumber chapterNow(state, {.most = home::mostChapters});
const StarNumber stage(state, {.most = 20});
const StarNumber standing(state, {.most = 21, .times = home::rooms});
const StarNumber place(state, {.least = -1, .most = 5, .first = -1, .times = 2}); // row and column
const StarNumber covered(state, {.most = 1, .first = 1, .times = home::mostCells});

/// How many cells a board has on a side, and which of them a piece lies on: rows from the lowest one up.
struct Stage {
    int side;
    std::string_view mask;
};
const std::vector<Stage> boards[home::rooms] = {
    {{2, "11 11"},
     {3, "011 111 111"},
     {4, "01 111 111"},
     {4, "111"},
     {5, "011 011 011"},
     {5, "1"},
     {6, "11 111 011"},
     {6, "011 011 01"},
     {6, "11111 11111 0111"},
     {6, "1 1 1"},
     {6, "111 111 111"},
     {6, "111 111 111"},
     {6, "1"},
     {6, "11111"},
     {6, "11 11 111"},
     {6, "11 01 111 111 11"},
     {6, "111 111 111"},
     {6, "111 111 111"},
     {6, "01 111 011"},
     {6, "011 111 01"},
     {6, "011 111 01"}},
    {{2, "11 11"},
     {3, "111 111"},
     {4, "111 111 111"},
     {5, "111 111 111 111 111"},
     {5, "111 111 010"},
     {5, "111 111 111"},
     {6, "1111 1111 0101"},
     {6, "1 11111 00011"},
     {6, "111 111 111"},
     {6, "11111 11111 11111"},
     {6, "111 111 111"},
     {6, "111 111 101"},
     {6, "0011 11111 0111"},
     {6, "111 111 111"}},
};

const std::vector<int> chapterSizes[home::rooms] = {{5, 5, 5, 6}, {4, 5, 5}};
const std::vector<Item> chapterPrizes[home::rooms][home::mostChapters] = {
    {{{coins, 16'000}, {joker, 1}, {lightning, 1}, {undo, 1}},
     {{coins, 18'000}, {fiveCards, 1}, {wand, 1}, {undo, 1}},
     {{coins, 19'000}, {joker, 1}, {dice, 1}, {undo, 1}},
     {{coins, 20'000}, {fiveCards, 1}, {twoJokers, 1}, {undo, 1}}},
    {{{coins, 21'000}, {joker, 1}, {wand, 1}, {undo, 1}},
     {{coins, 22'000}, {fiveCards, 1}, {dice, 1}, {undo, 1}},
     {{coins, 24'000}, {joker, 1}, {twoJokers, 1}, {undo, 1}}}};
const std::vector<Item> roomPrizes[home::rooms] = {{{coins, 70'000}, {fiveCards, 2}, {joker, 2}},
                                                   {{coins, 90'000}, {joker, 2}, {fiveCards, 2}}};

const std::vector<Item> packTable[home::packs] = {
    {{item::decorateHome, 5}, {coins, 30'000}, {fiveCards, 2}},
    {{item::decorateHome, 10}, {coins, 10'000}, {joker, 2}, {dice, 2}},
    {{item::decorateHome, 8}, {coins, 20'000}, {fiveCards, 1}, {twoJokers, 1}},
};
const Product firstPack{73, packTable[0]};

int held() {
    return tickets.get();
}
void addTickets(int by) {
    tickets.change(by);
    engine::events::post(home::changed);
}

void begin() {
    state.reset();
    engine::events::post(home::changed);
}

const Stage& board() {
    return boards[home::room()][size_t(home::piece())];
}

std::vector<std::string> rowsOf(const Stage& of) {
    return EulerianString(of.mask, " ", true);
}

/// The most ones in a row of the mask, and in a column.
std::pair<int, int> extent(const std::vector<std::string>& rows) {
    int wide = 0, high = 0;
    for (size_t column = 0; column < 6; column++) {
        int ones = 0;
        for (const auto& row : rows) ones += column < row.size() && row[column] == '1';
        high = std::max(high, ones);
    }
    for (const auto& row : rows) wide = std::max(wide, int(std::ranges::count(row, '1')));
    return {wide, high};
}

/// Here the picture is as large as the board.
bool isSmall() {
    return board().side == 2 || (home::room() == 1 && board().side == 3);
}

/// Where the piece lies is drawn when somebody looks at its board.
void choosePlace() {
    if (isSmall() || place.get(0) >= 0) return;
    const auto rows = rowsOf(board());
    size_t widest = 0;
    for (const auto& row : rows) widest = std::max(widest, row.size());
    const int n = board().side, wide = int(widest) | 1, high = int(rows.size()) | 1;
    // The middle of a picture lies in the middle of a cell, and all of it on the board.
    const auto fits = [n](int at, int cells) { return 2 * at + 1 >= cells && 2 * (n - at) - 1 >= cells; };
    std::vector<int> all;
    for (int cell = 0; cell < n * n; cell++)
        if (fits(cell / n, high) && fits(cell % n, wide)) all.push_back(cell);
    const int chosen = all.empty() ? n * n / 2 : all[size_t(chance::below(int(all.size())))];
    place.setAll(std::array{chosen / n, chosen % n});
}

bool isFree() {
    return std::ranges::none_of(home::hidden(), home::isCovered);
}

/// The piece moves into its room, and the next one lies under new parcels.
Opened::Found finish() {
    Opened::Found found{.room = home::room(), .piece = home::piece()};
    found.coins = found.piece < 2 ? 1000 : 1000 + 100 * chance::below(51);
    found.doubled = chance::percent(9);
    if (found.doubled) found.coins *= 2;
    credit({coins, found.coins});

    standing.set(found.room, found.piece + 1);
    stage.change(1);
    place.reset();
    covered.reset();
    int ends = 0;
    for (int chapter = 0; chapter < home::chapters(found.room); chapter++) {
        ends += home::sizeOf(found.room, chapter);
        if (ends != found.piece + 1) continue;
        found.chapter = chapter;
        chapterNow.set(chapter + 1);
        std::ranges::for_each(home::prizes(found.room, chapter), credit);
    }
    found.whole = ends == found.piece + 1;
    if (!found.whole) return found;
    std::ranges::for_each(home::prize(found.room), credit);
    roomNow.set((found.room + 1) % home::rooms);
    stage.set(0);
    chapterNow.set(0);
    if (!roomNow.get()) standing.reset();
    return found;
}

} // namespace

const Feature decorateHome{
    .name = {txt::decorate_home::panda_home},
    .run = {.type = EActivitiesType::decorateHome,
            .leastLevel = 31,
            .lasts = 5 * EventRun::day,
            .rests = 5 * EventRun::day,
            .begins = begin},
    .tickets = {held, addTickets, [](int all) { return Plays::at(1, all); }},
    .icons = {{.turn = 22,
               .layout = res::rooms_icon,
               .press = ReflectionDecorateHome::open,
               .teach = ReflectionDecorateHome::teachIcon,
               .teachTurn = 20}},
    .tokens = {.cards = 1, .least = 1, .most = 1},
    .quitRow = res::rooms_quit_row,
    .items = {{item::decorateHome, [](GameItem, int by) { addTickets(by); }, held, home::changed}},
    .sales = {{.products = {firstPack},
               .paid =
                   [](const Product&) {
                       taken.set(0, 1);
                       engine::events::post(home::changed);
                   },
               .bought = showPurchase},
              {.products = {{74, {{item::decorateHome, 5}, {coins, 30'000}, {fiveCards, 2}}},
                            {75, {{item::decorateHome, 6}, {coins, 50'000}, {lightning, 2}, {joker, 1}}},
                            {76, {{item::decorateHome, 10}, {coins, 80'000}, {joker, 1}, {fiveCards, 2}}},
                            {77,
                             {{item::decorateHome, 21}, {coins, 160'000}, {fiveCards, 4}, {lightning, 2}, {joker, 2}}}},
               .bought = showPurchase}},
    .ticketRow = res::rooms_win_row,
};

namespace home {

int room() {
    return roomNow.get();
}
int pieces(int room) {
    return int(boards[room].size());
}
int furnished(int room) {
    return std::min(standing.get(room), pieces(room));
}
int chapters(int room) {
    return int(chapterSizes[room].size());
}
int chapter() {
    return std::min(chapterNow.get(), chapters(room()) - 1);
}
int sizeOf(int room, int chapter) {
    return chapterSizes[room][size_t(chapter)];
}
int foundOf(int room, int chapter) {
    int before = 0;
    for (int earlier = 0; earlier < chapter; earlier++) before += sizeOf(room, earlier);
    return std::clamp(furnished(room) - before, 0, sizeOf(room, chapter));
}
const std::vector<Item>& prizes(int room, int chapter) {
    return chapterPrizes[room][chapter];
}
const std::vector<Item>& prize(int room) {
    return roomPrizes[room];
}

int piece() {
    return std::min(stage.get(), pieces(room()) - 1);
}
int side() {
    return board().side;
}
bool isCovered(int cell) {
    return cell >= 0 && cell < side() * side() && covered.get(cell);
}

std::vector<int> hidden() {
    choosePlace();
    const auto rows = rowsOf(board());
    const auto [wide, high] = extent(rows);
    const bool small = isSmall();
    int bottom = small ? 0 : std::max(0, place.get(0) - high / 2),
        left = small ? 0 : std::max(0, place.get(1) - wide / 2);
    if (room() == 1 && piece() == 1) bottom = 1;
    std::vector<int> cells;
    const int n = side();
    for (int row = 0; row < int(rows.size()); row++)
        for (int column = 0; column < int(rows[size_t(row)].size()); column++)
            if (rows[size_t(row)][size_t(column)] == '1' && bottom + row < n && left + column < n)
                cells.push_back((bottom + row) * n + left + column);
    return cells;
}

int middle() {
    choosePlace();
    return isSmall() ? -1 : place.get(0) * side() + place.get(1);
}

Opened open(int cell) {
    if (held() < 1 || !isCovered(cell)) return {};
    constexpr int secondBox = 1;
    Opened opened{.done = true};
    covered.set(cell, 0);
    if (chance::percent(9) && lesson() != secondBox) {
        opened.coins = chance::below(4) ? 1000 : 2000;
        credit({coins, opened.coins});
    }
    if (isFree()) opened.found.push_back(finish());
    addTickets(-1);
    return opened;
}

Opened settle() {
    Opened free;
    if (isFree()) free.found.push_back(finish());
    return free;
}

const std::vector<Item>& pack(int which) {
    return packTable[which];
}
bool isTaken(int pack) {
    return taken.get(pack);
}
bool isOpen(int pack) {
    return !isTaken(pack) && (pack == 0 || isTaken(0));
}
std::vector<Item> take(int which) {
    if (!isOpen(which)) return {};
    if (which == 0) {
        order(firstPack);
        return {};
    }
    std::ranges::for_each(pack(which), credit);
    taken.set(which, 1);
    if (isTaken(1) && isTaken(2)) taken.reset();
    engine::events::post(changed);
    return pack(which);
}

int lesson() {
    return lessons.get();
}
void setLesson(int step) {
    lessons.set(step);
}
int iconLesson() {
    return iconLessons.get();
}
void setIconLesson(int step) {
    iconLessons.set(step);
}

} // namespace home
