#include "games/rooms/BoxedHome.h"

#include <algorithm>

#include "Young/Random.h"
#include "engine/core/Events.h"
#include "player/Rewards.h"

using namespace item;

BoxedHome::BoxedHome(const Feature& itsEvent, const char* itsChange, const Numbers& numbers, std::vector<Room> itsRooms,
                     Packs itsPacks)
    : event(itsEvent), changed(itsChange), rooms(std::move(itsRooms)), packs(std::move(itsPacks)), stored(numbers) {}

int BoxedHome::furnished(int which) const {
    return std::min(stored.piece.get(), rooms[size_t(which)].pieces());
}
int BoxedHome::chapter() const {
    return std::min(stored.chapter.get(), int(rooms[size_t(room())].chapters.size()) - 1);
}
int BoxedHome::firstOf(int which, int chapter) const {
    int before = 0;
    for (int earlier = 0; earlier < chapter; earlier++) before += rooms[size_t(which)].chapters[size_t(earlier)].pieces;
    return before;
}
int BoxedHome::foundOf(int which, int chapter) const {
    return std::clamp(furnished(which) - firstOf(which, chapter), 0,
                      rooms[size_t(which)].chapters[size_t(chapter)].pieces);
}

// ---- The board

int BoxedHome::piece() const {
    return std::min(stored.piece.get(), rooms[size_t(room())].pieces() - 1);
}
bool BoxedHome::isCovered(int cell) const {
    return cell >= 0 && cell < side() * side() && !isComplete() && stored.covered.get(cell);
}

std::vector<std::string> BoxedHome::rowsOf(const Board& of) {
    return EulerianString(of.mask, " ", true);
}

/// Drawn when somebody first looks at the board.
BoxedHome::Cell BoxedHome::place() const {
    const Cell known{stored.place.get(0), stored.place.get(1)};
    const auto all = places();
    if (all.empty() || std::ranges::find(all, known) != all.end()) return known;
    const Cell chosen = all[size_t(chance::below(int(all.size())))];
    stored.place.setAll(std::array{chosen.row, chosen.column});
    return chosen;
}

std::vector<int> BoxedHome::hidden() const {
    const auto [bottom, left] = corner(place());
    const auto rows = rowsOf(board());
    const int n = side();
    std::vector<int> cells;
    for (int row = 0; row < int(rows.size()); row++)
        for (int column = 0; column < int(rows[size_t(row)].size()); column++)
            if (rows[size_t(row)][size_t(column)] == '1' && bottom + row < n && left + column < n)
                cells.push_back((bottom + row) * n + left + column);
    return cells;
}

engine::Point BoxedHome::middle() const {
    return middleAt(place());
}

bool BoxedHome::isFree() const {
    return !isComplete() && std::ranges::none_of(hidden(), [this](int cell) { return isCovered(cell); });
}

/// The piece moves into its room, and the next one lies under new boxes.
BoxedHome::Found BoxedHome::finish() const {
    Found found{.room = room(), .piece = piece()};
    found.coins = found.piece < 2 ? 1000 : 1000 + 100 * chance::below(51);
    found.doubled = chance::percent(9);
    if (found.doubled) found.coins *= 2;
    credit({coins, found.coins});

    stored.piece.change(1);
    stored.place.reset();
    stored.covered.reset();
    int ends = 0;
    const Room& its = rooms[size_t(found.room)];
    for (int chapter = 0; chapter < int(its.chapters.size()); chapter++) {
        ends += its.chapters[size_t(chapter)].pieces;
        if (ends != found.piece + 1) continue;
        found.chapter = chapter;
        stored.chapter.set(chapter + 1);
        std::ranges::for_each(its.chapters[size_t(chapter)].prizes, credit);
    }
    found.whole = ends == found.piece + 1;
    if (found.whole) std::ranges::for_each(its.prize, credit);
    movedIn(found);
    return found;
}

BoxedHome::Opened BoxedHome::open(int cell) const {
    if (stored.tickets.get() < 1 || !isCovered(cell)) return {};
    Opened opened{.done = true};
    stored.covered.set(cell, 0);
    if (chance::percent(boxesWithCoins())) {
        opened.coins = chance::below(4) ? 1000 : 2000;
        credit({coins, opened.coins});
    }
    if (isFree()) opened.found.push_back(finish());
    event.tickets.add(-1);
    return opened;
}

BoxedHome::Opened BoxedHome::settle() const {
    Opened free;
    if (isFree()) free.found.push_back(finish());
    return free;
}

// ---- The shop

std::vector<Item> BoxedHome::take(int which) const {
    if (!isOpen(which)) return {};
    if (which == 0) {
        order(event.sales.front().products.front());
        return {};
    }
    std::ranges::for_each(packs[size_t(which)], creditPaid);
    stored.taken.set(which, 1);
    if (isTaken(1) && isTaken(2)) stored.taken.reset();
    engine::events::post(changed);
    return packs[size_t(which)];
}

void BoxedHome::bought() const {
    stored.taken.set(0, 1);
    engine::events::post(changed);
}
