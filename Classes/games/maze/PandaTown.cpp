#include "games/maze/PandaTown.h"

#include <algorithm>

#include "Young/Random.h"
#include "games/maze/MazeState.h"
#include "player/Rewards.h"
#include "shell/Purchases.h"

namespace maze {

namespace {

constexpr int prices[allHouses] = {20,  40,  70,  100, 130, 160,  190,  240,  290,  340,  390,  440,  500,  560,  620,
                                   680, 740, 810, 880, 950, 1020, 1090, 1170, 1250, 1330, 1410, 1530, 1650, 1770, 1890};
constexpr int sizes[streets] = {4, 4, 5, 5, 6, 6};

/// Different things, more of them in the later streets: something for a level, or coins.
std::vector<Item> streetPrize(int number) {
    constexpr int kinds = 8;
    std::vector<Item> goods;
    for (const int kind : GetScheme(2 + number / 2, kinds + 1))
        goods.push_back(kind < kinds ? Item{GameItem(kind - 1), 1} : Item{item::coins, 2000 + 1000 * chance::below(4)});
    return goods;
}

} // namespace

int pumpkins() {
    return kept::pumpkins.get();
}

std::vector<Item> openPumpkin() {
    constexpr int rare = 14;
    if (!pumpkins()) return {};
    kept::pumpkins.change(-1);
    std::vector<Item> goods(3);
    for (Item& one : goods) one = {item::candy, 20 + 10 * chance::below(5)};
    if (chance::percent(rare)) goods[1] = {item::coins, 500};
    if (chance::percent(rare)) goods[2] = {GameItem(item::fiveCards + chance::below(6)), 1};
    std::ranges::for_each(goods, credit);
    return goods;
}

int candy() {
    return kept::candy.get();
}
int houses() {
    return kept::houses.get();
}
int housePrice() {
    return houses() < allHouses ? prices[houses()] : 0;
}

Street streetOf(int house) {
    Street street{0, 0, sizes[0]};
    while (house >= street.first + street.size && street.number < streets - 1) {
        street.first += street.size;
        street.size = sizes[++street.number];
    }
    return street;
}

Built build() {
    const int costs = housePrice();
    if (!costs || candy() < costs) return {};
    const auto [number, first, size] = streetOf(houses());
    kept::houses.change(1);
    kept::candy.change(-costs);
    Built now{.done = true};
    if (houses() < first + size) return now;
    now.goods = streetPrize(number);
    std::ranges::for_each(now.goods, credit);
    if (houses() == allHouses) credit({item::coins, grandPrize});
    return now;
}

void beginNewTown() {
    if (houses() < allHouses) return;
    kept::houses.set(0);
    engine::events::post(kept::candy.changed); // a house is cheap again
}

int stashed() {
    return kept::stash.get();
}
int stashOnSale() {
    constexpr int whole = 71, half = 70;
    return stashed() == fullStash ? whole : stashed() >= fullStash / 2 ? half : 0;
}
void buyStash() {
    if (stashOnSale()) order({stashOnSale()});
}

} // namespace maze
