// Three customers, and what they ask for.
#include <algorithm>
#include <array>
#include <limits>
#include <vector>

#include "Young/Random.h"
#include "engine/core/Events.h"
#include "farm/model/FarmBusiness.h"
#include "farm/model/FarmState.h"
#include "player/CoinsService.h"
#include "player/ItemService.h"
#include "player/Rewards.h"
#include "shell/Feature.h"

using engine::events::post;

namespace {

constexpr int mostWanted = 3, mostRewards = 3;

bool isOrder(int order) {
    return order >= 0 && order < farm::orders;
}

// ---- Stored orders

void store(int order, const FarmOrder& asks) {
    std::vector<int> numbers{int(asks.wanted.size())};
    for (const auto& [product, count] : asks.wanted) numbers.insert(numbers.end(), {product, count});
    numbers.push_back(int(asks.rewards.size()));
    for (const auto& [item, count] : asks.rewards) numbers.insert(numbers.end(), {item, count});
    farmState().orders[size_t(order)].setAll(numbers);
}

/// Nothing when what is stored makes no order.
std::optional<FarmOrder> stored(int order) {
    const auto numbers = farmState().orders[size_t(order)].all();
    auto next = numbers.begin();
    const auto read = [&next] { return *next++; };
    const auto between = [](int value, int least, int most) { return least <= value && value <= most; };

    FarmOrder asks;
    const int products = read();
    if (!between(products, 1, mostWanted)) return {};
    for (int i = 0; i < products; i++) {
        const int product = read(), count = read();
        if (!farm::isProduct(product) || count < 1) return {};
        asks.wanted.push_back({product, count});
    }
    const int rewards = read();
    if (!between(rewards, 1, mostRewards)) return {};
    for (int i = 0; i < rewards; i++) {
        const int item = read(), count = read();
        if (!between(item, 0, item::count - 1) || !between(count, 0, Item::most)) return {};
        asks.rewards.push_back({GameItem(item), count});
    }
    return asks;
}

// ---- New orders

/// Mostly what the factories can make; one time in five what one of them will make next.
FarmProductType anyProduct() {
    std::vector<FarmProductType> known, next;
    for (int f = 0; f < farm::factories; f++) {
        if (!FarmRowProgram::PaletteIsSetup(f)) continue;
        int best = 0;
        for (int nth = 0; nth < farm::productsEach; nth++) {
            const FarmProductType product = farm::productsEach * f + nth;
            if (!FarmRowProgram::productDispid(product)) continue;
            known.push_back(product);
            best = nth;
        }
        if (best + 1 < farm::productsEach) next.push_back(farm::productsEach * f + best + 1);
    }
    if (known.empty()) return 0; // before the first factory stands, customers ask for what it will make
    const auto& from = next.empty() || !chance::percent(20) ? known : next;
    return from[size_t(chance::below(int(from.size())))];
}

std::vector<FarmOrder::Wanted> someProducts() {
    const int luck = chance::below(100), picks = luck < 65 ? 1 : luck < 93 ? 2 : 3;
    std::vector<FarmOrder::Wanted> wanted;
    for (int i = 0; i < picks; i++) {
        const FarmProductType product = anyProduct();
        if (std::ranges::find(wanted, product, &FarmOrder::Wanted::product) == wanted.end())
            wanted.push_back({product, 0});
    }
    return wanted;
}

int mostPieces() {
    return FarmRowProgram::barnCapacity() / 2; // the others' goods need room, too
}

/// As much of it as the farm's level can bear, and what that pays.
FarmOrder asksFor(std::vector<FarmOrder::Wanted> wanted, int least = 1, int most = mostPieces()) {
    // A fifth of the orders are of a fifth of the usual size, the others of any.
    const int size = chance::percent(20) ? 20 : chance::below(100);
    const int enough = FarmRowProgram::EnclosingExp(FarmRowProgram::level()) / 3 * size / 100;
    int pieces = 0, experience = 0, coins = 0;
    for (bool first = true; first || (pieces < most && (pieces < least || experience < enough)); first = false) {
        for (auto& [product, count] : wanted) {
            if (!first && (pieces >= most || !chance::percent(50))) continue;
            count++, pieces++;
            experience += farm::productTable[product].experience;
            coins += farm::productTable[product].coins;
        }
    }

    const auto& booster = farm::orderBoosters[chance::below(int(std::size(farm::orderBoosters)))];
    const bool adds = chance::percent(50) && booster.price < coins / 2 && ItemService::isCounted(booster.item.item);
    FarmOrder order{std::move(wanted), {}};
    order.rewards = {{item::farmExperience, experience}, {item::coins, adds ? coins - booster.price : coins}};
    if (adds) order.rewards.push_back(booster.item);
    return order;
}

/// The same, but more of it: when a young farm makes nothing else.
FarmOrder asksForMore(const FarmOrder& than) {
    auto wanted = than.wanted;
    int pieces = 1;
    for (auto& each : wanted) pieces += std::exchange(each.count, 0);
    return asksFor(std::move(wanted), pieces);
}

/// Something that lies in the barn, and no more than there is of it.
FarmOrder asksForStock() {
    std::vector<FarmProductType> held;
    for (int product = 0; product < farm::products; product++)
        if (FarmRowProgram::barnItemTie(product) > 0) held.push_back(product);
    const FarmProductType one = held[size_t(chance::below(int(held.size())))];
    return asksFor({{one, 0}}, 1, 1 + chance::below(std::min(FarmRowProgram::barnItemTie(one), mostPieces())));
}

/// For something that the barn lacks and no factory can make yet.
bool isEarly(const FarmOrder& asks) {
    return std::ranges::any_of(asks.wanted, [](const FarmOrder::Wanted& one) {
        return FarmRowProgram::barnItemTie(one.product) < one.count && !FarmRowProgram::productDispid(one.product);
    });
}

constexpr double never = 1e12; // more farm cash than anybody has

/// To make what the barn lacks; `never` and more while that can't be made, or finds no room.
double costs(const FarmOrder& asks) {
    const bool canBeMade = !FarmRowProgram::barnFull() && !isEarly(asks);
    double cash = 0;
    for (const auto& [product, count] : asks.wanted)
        cash += std::max(count - FarmRowProgram::barnItemTie(product), 0) *
                (canBeMade ? farm::productTable[product].cash : never);
    return cash;
}

bool canBeServed(const FarmOrder& asks) {
    return costs(asks) < never;
}

bool isWithinReach(const FarmOrder& asks) {
    return costs(asks) <= FarmRowProgram::FileCount();
}

bool hasAnother(int than, bool (*is)(const FarmOrder&)) {
    for (int order = 0; order < farm::orders; order++)
        if (order != than && is(FarmRowProgram::readCall(order))) return true;
    return false;
}

void replace(int order) {
    std::vector<int> elsewhere; // nobody comes twice at a time
    for (int customer = 0; customer < farm::portraits; customer++) {
        const auto waits = [=](int o) { return FarmRowProgram::portrait(o) == customer; };
        if (!waits(0) && !waits(1) && !waits(2)) elsewhere.push_back(customer);
    }
    farmState().portraits.set(order, elsewhere[size_t(chance::below(int(elsewhere.size())))]);
    // The same once more would be a joke, above all for who has paid for another one.
    // And one at most comes too early, and one is always within reach, or as near as anybody is.
    constexpr int comeBy = 50;
    constexpr double unfit = std::numeric_limits<double>::infinity();
    const FarmOrder before = FarmRowProgram::readCall(order);
    const bool early = hasAnother(order, isEarly), near = hasAnother(order, isWithinReach);
    const auto lacks = [&](const FarmOrder& asks) {
        if (asks.wanted == before.wanted || (early && isEarly(asks))) return unfit;
        return near ? 0 : std::max(costs(asks) - FarmRowProgram::FileCount(), 0.);
    };
    // Nothing can be made for a full barn: one of the three takes what lies there.
    const auto comes =
        FarmRowProgram::barnFull() && !hasAnother(order, canBeServed) ? asksForStock : FarmRowProgram::InfiniteOrder;
    FarmOrder next = comes();
    for (int i = 0; i < comeBy && lacks(next) > 0; i++)
        if (const FarmOrder other = comes(); lacks(other) < lacks(next)) next = other;
    store(order, lacks(next) == unfit ? asksForMore(before) : next);
    post(FarmRowProgram::ordersChanged);
}

} // namespace

FarmOrder FarmRowProgram::InfiniteOrder() {
    return asksFor(someProducts());
}

void FarmRowProgram::keepTrading() {
    for (int order = 0; order < farm::orders; order++)
        if (isEarly(readCall(order)) && hasAnother(order, isEarly)) replace(order);
    if (hasAnother(-1, canBeServed)) return;
    int leaves = 0;
    for (int order = 1; order < farm::orders; order++)
        if (costs(readCall(order)) > costs(readCall(leaves))) leaves = order;
    replace(leaves);
}

FarmOrder FarmRowProgram::readCall(int order) {
    if (!isOrder(order)) return {};
    if (const auto asks = stored(order)) return *asks;
    const FarmOrder another = InfiniteOrder();
    store(order, another);
    return another;
}

int FarmRowProgram::portrait(int order) {
    return farmState().portraits.get(order);
}

bool FarmRowProgram::canDeliver(int order) {
    const FarmOrder asks = readCall(order);
    return !asks.wanted.empty() && std::ranges::all_of(asks.wanted, [](const FarmOrder::Wanted& one) {
        return barnItemTie(one.product) >= one.count;
    });
}

bool FarmRowProgram::canDeliverAny() {
    for (int order = 0; order < farm::orders; order++)
        if (canDeliver(order)) return true;
    return false;
}

std::optional<FarmOrder> FarmRowProgram::deliver(int order) {
    if (!canDeliver(order)) return {};
    const FarmOrder asks = readCall(order);
    for (const auto& [product, count] : asks.wanted) farmState().inBarn.change(product, -count);
    std::ranges::for_each(asks.rewards, credit);
    replace(order);
    post(stockChanged);
    return asks;
}

bool FarmRowProgram::replaceOrder(int order) {
    if (!isOrder(order) || !CoinsService::pay(farm::otherOrderPrice)) return false;
    replace(order);
    return true;
}
