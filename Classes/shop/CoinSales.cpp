#include "shop/CoinSales.h"

#include "Young/Settings.h"

namespace {

constexpr int packs = 6, bundles = 5, itsWelcomePack = 49;
const StoredNumber welcomePackIs("WelcomePack", 0, {0, int(WelcomePack::bought)});
constexpr int coinsCount[packs + bundles] = {15'000, 50'000, 100'000, 220'000, 600'000, 1'500'000,
                                             15'000, 37'500, 82'500,  180'000, 487'500};
constexpr GameItem boostetType[] = {item::lifeRefill, item::fiveCards, item::joker, item::undo,
                                    item::lightning,  item::wand,      item::dice,  item::twoJokers};
// clang-format off
constexpr int boosterCounts[bundles][std::size(boostetType)] = {
    { 1,  1,  1,  3,  0,  0,  0,  0},
    { 1,  1,  1,  3,  1,  1,  1,  1},
    { 2,  2,  2,  6,  2,  2,  2,  2},
    { 4,  4,  4, 12,  4,  4,  4,  4},
    {10, 10, 10, 30, 10, 10, 10, 10},
};
// clang-format on

std::vector<Sale> allSales() {
    Sale coins{.oneAtATime = true}, withBoosters{.oneAtATime = true};
    for (int i = 0; i < packs; i++) coins.products.push_back({i + 1, {{item::coins, coinsCount[i]}}});
    for (int i = 0; i < bundles; i++) {
        std::vector<Item> goods{{item::coins, coinsCount[packs + i]}};
        for (size_t k = 0; k < std::size(boostetType); k++)
            if (const int count = boosterCounts[i][k]) goods.push_back({boostetType[k], count});
        withBoosters.products.push_back({packs + i + 1, std::move(goods)});
    }
    const Sale once{.products = {{itsWelcomePack, {{item::coins, 25'000}, {item::fiveCards, 2}}}},
                    .paid = [](const Product&) { setWelcomePack(WelcomePack::bought); }};
    return {coins, withBoosters, once};
}

} // namespace

const std::vector<Sale>& coinSales() {
    static const std::vector<Sale> all = allSales();
    return all;
}

WelcomePack welcomePack() {
    return WelcomePack(welcomePackIs.get());
}

void setWelcomePack(WelcomePack state) {
    welcomePackIs.set(int(state));
}
