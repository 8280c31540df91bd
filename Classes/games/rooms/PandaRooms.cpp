#include "games/rooms/PandaRooms.h"

#include <algorithm>

#include "engine/core/Events.h"
#include "made/names/rooms.h"
#include "made/texts/decorate.h"
#include "made/texts/features/decorate_home.h"

using namespace item;
namespace words = txt::decorate_home;

namespace {

constexpr const char* changed = "decorate_home_changed";

StarList state("decorate_home_config");

} // namespace

const Counter home::twoRoomsTickets{{state, {.first = 2}}, changed};

namespace {

const StarNumber roomNow(state, {.most = 1});
const StarNumber iconLessons(state, {.most = 9, .stays = true});
const StarNumber lessons(state, {.most = 9, .stays = true});
const StarNumber taken(state, {.most = 1, .times = BoxedHome::packCount, .stays = true});
const StarNumber unused(state, {});
const StarNumber chapterNow(state, {.most = BoxedHome::mostChapters});
const StarNumber piece(state, {.most = 20});
const StarNumber standing(state, {.most = 21, .times = 2});
const StarNumber placed(state, {.least = -1, .most = 5, .first = -1, .times = 2}); // the cell in the picture's middle
const StarNumber covered(state, {.most = 1, .first = 1, .times = BoxedHome::mostCells});

/// The first one is sold.
const BoxedHome::Packs& itsPacks() {
    static const BoxedHome::Packs all{
        {{item::decorateHome, 5}, {coins, 30'000}, {fiveCards, 2}},
        {{item::decorateHome, 10}, {coins, 10'000}, {joker, 2}, {dice, 2}},
        {{item::decorateHome, 8}, {coins, 20'000}, {fiveCards, 1}, {twoJokers, 1}},
    };
    return all;
}

const std::vector<BoxedHome::Room> itsRooms{
    {.name = words::living_room,
     .firstPiece = words::living_armchair,
     .praise = txt::room_complete,
     .layout = res::rooms_living,
     .layer = res::LayerLivingRoom,
     .hidden = "eulerian/poster/lookup/decorate_home_ui_box_keting_%02d.png",
     .own = "eulerian/poster/lookup/decorate_home_collect_keting_item_%02d.png",
     .boards = {{2, "11 11"},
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
     .chapters = {{5, {{coins, 16'000}, {joker, 1}, {lightning, 1}, {undo, 1}}},
                  {5, {{coins, 18'000}, {fiveCards, 1}, {wand, 1}, {undo, 1}}},
                  {5, {{coins, 19'000}, {joker, 1}, {dice, 1}, {undo, 1}}},
                  {6, {{coins, 20'000}, {fiveCards, 1}, {twoJokers, 1}, {undo, 1}}}},
     .prize = {{coins, 70'000}, {fiveCards, 2}, {joker, 2}}},
    {.name = words::dining_room,
     .firstPiece = words::dining_table,
     .praise = txt::room_complete,
     .layout = res::rooms_dining,
     .layer = res::LayerDiningRoom,
     .hidden = "eulerian/poster/lookup/decorate_home_ui_box_canting_%02d.png",
     .own = "eulerian/poster/lookup/decorate_home_collect_canting_item_%02d.png",
     .boards = {{2, "11 11"},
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
     .chapters = {{4, {{coins, 21'000}, {joker, 1}, {wand, 1}, {undo, 1}}},
                  {5, {{coins, 22'000}, {fiveCards, 1}, {dice, 1}, {undo, 1}}},
                  {5, {{coins, 24'000}, {joker, 1}, {twoJokers, 1}, {undo, 1}}}},
     .prize = {{coins, 90'000}, {joker, 2}, {fiveCards, 2}}},
};

struct TwoRooms : BoxedHome {
    TwoRooms()
        : BoxedHome(::decorateHome, ::changed,
                    {home::twoRoomsTickets.number, lessons, taken, chapterNow, ::piece, placed, covered}, itsRooms,
                    itsPacks()) {}

    int room() const override { return roomNow.get(); }
    int furnished(int room) const override { return std::min(standing.get(room), rooms[size_t(room)].pieces()); }

    /// Here the picture is as large as the board.
    bool isSmall() const { return side() == 2 || (room() == 1 && side() == 3); }

    /// The middle of a picture lies in the middle of a cell, and all of it on the board.
    std::vector<Cell> places() const override {
        if (isSmall()) return {};
        const auto rows = rowsOf(board());
        size_t widest = 0;
        for (const auto& row : rows) widest = std::max(widest, row.size());
        const int n = side(), wide = int(widest) | 1, high = int(rows.size()) | 1;
        const auto fits = [n](int at, int cells) { return 2 * at + 1 >= cells && 2 * (n - at) - 1 >= cells; };
        std::vector<Cell> all;
        for (int cell = 0; cell < n * n; cell++)
            if (fits(cell / n, high) && fits(cell % n, wide)) all.push_back({cell / n, cell % n});
        return all;
    }

    Cell corner(Cell place) const override {
        if (isSmall()) return {piece() == 1 && room() == 1, 0};
        const auto rows = rowsOf(board());
        int wide = 0, high = 0; // the most ones in a row of the mask, and in a column
        for (const auto& row : rows) wide = std::max(wide, int(std::ranges::count(row, '1')));
        for (size_t column = 0; column < 6; column++)
            high = std::max(high, int(std::ranges::count_if(rows, [&](const auto& row) {
                                return column < row.size() && row[column] == '1';
                            })));
        return {std::max(0, place.row - high / 2), std::max(0, place.column - wide / 2)};
    }

    engine::Point middleAt(Cell place) const override {
        constexpr float wide = 572, high = 474;
        if (!isSmall())
            return {(float(place.column) + 0.5f) / float(side()), (float(place.row) + 0.5f) / float(side())};
        if (room() == 0 || piece() > 1) return {267 / wide, 239 / high};
        return piece() ? engine::Point{267 / wide, 300 / high} : engine::Point{222 / wide, 190 / high};
    }

    int boxesWithCoins() const override {
        constexpr int secondBox = 1;
        return lesson() == secondBox ? 0 : 9;
    }

    void movedIn(const Found& found) const override {
        standing.set(found.room, found.piece + 1);
        if (!found.whole) return;
        roomNow.set(1 - found.room);
        ::piece.set(0);
        chapterNow.set(0);
        if (!roomNow.get()) standing.reset();
    }
};
const TwoRooms itself;

} // namespace

namespace home {

const BoxedHome& twoRooms = itself;

void beginTwoRooms() {
    state.reset();
}
std::vector<Item> twoRoomsPack() {
    return itsPacks().front();
}

int iconLesson() {
    return iconLessons.get();
}
void setIconLesson(int step) {
    iconLessons.set(step);
}

} // namespace home
