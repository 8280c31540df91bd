// Three customers, and what they ask for.
#include <algorithm>
#include <vector>

#include "Young/Random.h"
#include "engine/core/Events.h"
#include "farm/model/FarmBusiness.h"
#include "farm/model/FarmState.h"
#include "player/CoinsService.h"
#include "player/Rewards.h"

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
        if (!farm::isProduct(product) || !between(count, 1, FarmRowProgram::barnCapacity())) return {};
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

/// What it pays: now and then a booster, for some of its coins.
FarmOrder paying(const std::vector<FarmOrder::Wanted>& wanted) {
    int experience = 0, coins = 0;
    for (const auto& [product, count] : wanted) {
        experience += count * farm::productTable[product].experience;
        coins += count * farm::productTable[product].coins;
    }
    const auto& booster = farm::orderBoosters[chance::below(int(std::size(farm::orderBoosters)))];
    const bool adds = chance::percent(50) && booster.price < coins / 2;
    FarmOrder order{wanted, {{item::farmExperience, experience}, {item::coins, adds ? coins - booster.price : coins}}};
    if (adds) order.rewards.push_back(booster.item);
    return order;
}

// ---- Somebody else comes

/// The factories know what is missing, and the barn has room for it.
bool canBeServed(const FarmOrder& asks) {
    int missing = 0;
    for (const auto& [product, count] : asks.wanted) {
        const int lacks = std::max(count - FarmRowProgram::barnItemTie(product), 0);
        if (lacks > 0 && !FarmRowProgram::productDispid(product)) return false;
        missing += lacks;
    }
    return missing == 0 || missing <= FarmRowProgram::barnCapacity() - FarmRowProgram::barnItemDecayCount();
}

/// Who wants anything but that. One of the three can be served: only orders bring the farm on.
void replace(int order, const std::vector<FarmOrder::Wanted>& butNot = {}) {
    constexpr int tries = 100;
    const int before = FarmRowProgram::portrait(order);
    farmState().portraits.set(order, (before + 1 + chance::below(farm::portraits - 1)) % farm::portraits);
    bool any = false;
    for (int other = 0; other < farm::orders; other++)
        any |= other != order && canBeServed(FarmRowProgram::readCall(other));
    const auto suits = [&](const FarmOrder& asks) {
        return !std::ranges::is_permutation(asks.wanted, butNot) && (any || canBeServed(asks));
    };
    FarmOrder next = FarmRowProgram::InfiniteOrder();
    for (int i = 0; i < tries && !suits(next); i++) next = FarmRowProgram::InfiniteOrder();
    // Hardly anybody wants what fills a barn, and the youngest farm makes nothing but bread: one or two will do.
    for (const int count : {1, 2})
        for (int product = 0; product < farm::products; product++)
            if (!suits(next) && (product == 0 || FarmRowProgram::barnItemTie(product) > 0))
                next = paying({{product, count}});
    store(order, next);
    post(FarmRowProgram::ordersChanged);
}

} // namespace

/// As much as the farm's level can bear, and as its barn can hold.
FarmOrder FarmRowProgram::InfiniteOrder() {
    auto wanted = someProducts();
    // A fifth of the orders are of a fifth of the usual size, the others of any.
    const int size = chance::percent(20) ? 20 : chance::below(100);
    const int enough = EnclosingExp(level()) / 3 * size / 100, most = barnCapacity();
    int pieces = 0, experience = 0;
    for (bool first = true; first || (pieces < most && experience < enough); first = false) {
        for (auto& [product, count] : wanted) {
            if (!first && (pieces == most || !chance::percent(50))) continue;
            count++, pieces++;
            experience += farm::productTable[product].experience;
        }
    }
    return paying(wanted);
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
    replace(order, readCall(order).wanted);
    return true;
}
