#include "games/pair/PairBoard.h"

#include <algorithm>
#include <numeric>

#include "Young/Random.h"

namespace {

// Who remembers every tile clears nearly all of them; the last one needs luck or a crystal ball, too.
const PairBoard::Kind kinds[] = {{5, {3, 3}},  {7, {4, 4}},     {8, {5, 5}},     {8, {3, 4, 3}},
                                 {10, {6, 6}}, {10, {4, 4, 4}}, {12, {5, 4, 5}}, {12, {5, 6, 5}}};

} // namespace

const PairBoard::Kind& PairBoard::kind(int number) {
    return kinds[std::clamp(number, 1, int(std::size(kinds))) - 1];
}

int PairBoard::Kind::size() const {
    return std::accumulate(rows.begin(), rows.end(), 0);
}

PairBoard PairBoard::deal(int number) {
    std::vector<int> pool(size_t(kind(number).size()));
    for (size_t i = 0; i < pool.size(); i++) pool[i] = int(i / 2);
    PairBoard board{.tries = kind(number).tries};
    while (!pool.empty()) {
        const bool taught = number == 1 && board.tiles.size() < 2; // the first two are a pair
        const auto drawn = pool.begin() + (taught ? 0 : chance::below(int(pool.size())));
        board.tiles.push_back(*drawn);
        pool.erase(drawn);
    }
    return board;
}

PairBoard::Turn PairBoard::turn(int tile) {
    if (tries < 1 || tile < 0 || tile >= int(tiles.size()) || tiles[size_t(tile)] == gone || tile == turned)
        return nothing;
    if (turned == none) {
        turned = tile;
        return first;
    }
    int& one = tiles[size_t(std::exchange(turned, none))];
    int& other = tiles[size_t(tile)];
    tries--;
    if (one != other) return miss;
    one = other = gone;
    return match;
}

std::optional<std::pair<int, int>> PairBoard::find() {
    std::vector<int> left;
    for (int i = 0; i < int(tiles.size()); i++)
        if (tiles[size_t(i)] != gone) left.push_back(i);
    if (left.empty()) return {};
    const int one = left[size_t(chance::below(int(left.size())))];
    const int other =
        *std::ranges::find_if(left, [&](int tile) { return tile != one && tiles[size_t(tile)] == tiles[size_t(one)]; });
    tiles[size_t(one)] = tiles[size_t(other)] = gone;
    turned = none;
    return std::pair{one, other};
}

bool PairBoard::isCleared() const {
    return std::ranges::all_of(tiles, [](int tile) { return tile == gone; });
}
