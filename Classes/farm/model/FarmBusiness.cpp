// Level, cash and barn. Factories and orders have files of their own.
#include "farm/model/FarmBusiness.h"

#include <limits>

#include "Young/Settings.h"
#include "engine/core/Events.h"
#include "engine/store/Store.h"
#include "farm/model/FarmState.h"
#include "player/CoinsService.h"

using engine::events::post;

namespace {

constexpr const char* celebrated = "farm_level_celebrated"; // levels whose popup was seen

/// Who comes with a farm but without this number has seen them all.
int levelsSeen() {
    if (!engine::Store::get().has(celebrated)) TombDefaultInt(celebrated, FarmRowProgram::level());
    return std::max(EnemyDefaultInt(celebrated, 0), 0);
}

void setUp(const EFarmConfig& farm) {
    for (const auto& factory : farm.factories) {
        factory.queue.reset();
        factory.shelf.reset();
    }
    for (int f = 0; f < farm::factories; f++) farm.known.set(farm::productsEach * f, 1);
    // Each row holds the number of products, product and count, the number of rewards, then item
    // and count for each. The first order asks for one of product 0 and gives 8 experience and
    // 1500 coins.
    constexpr int firstOrders[farm::orders][8] = {
        {1, 0, 1, 2, item::farmExperience, 8, item::coins, 1500},
        {1, 0, 2, 2, item::farmExperience, 16, item::coins, 3000},
        {1, 1, 1, 2, item::farmExperience, 16, item::coins, 3000},
    };
    for (int order = 0; order < farm::orders; order++) {
        farm.orders[size_t(order)].setAll(firstOrders[order]);
        farm.portraits.set(order, order);
    }
    farm.cash.set(farm::firstCash);
}

} // namespace

const EFarmConfig& farmState() {
    static const EFarmConfig farm;
    // setUp makes product 0 known, which marks a farm that exists. It works on the reference it is
    // given, since farmState() would lead back here until that mark is set.
    if (!farm.known.get(0)) setUp(farm);
    return farm;
}

FarmProductType productAt(const StarNumber& row, int place) {
    const int product = row.get(place);
    return farm::isProduct(product) ? product : noProduct;
}

// ---- Level and cash

int FarmRowProgram::level() {
    return farmState().level.get();
}

int FarmRowProgram::exp() {
    return farmState().experience.get();
}

int FarmRowProgram::FileCount() {
    return farmState().cash.get();
}

void FarmRowProgram::PaneCashCount(int by) {
    farmState().cash.change(by);
    post(cashChanged);
}

void FarmRowProgram::UncheckedExp(int by) {
    farmState().experience.change(by);
    // Must come before the level rises. A missing number is filled in with the level of this
    // moment, say 4; after the rise it would be 5, and the popup for leaving 4 would never come.
    levelsSeen();
    const int left = level(), need = EnclosingExp(left);
    // Strictly more: with a need of 20, 20 stays and 21 rises, keeping 1.
    const bool rises = exp() > need && left < EFarmConfig::highestLevel;
    if (rises) {
        const farm::LevelReward& reward = farm::rewardForLeaving(left);
        farmState().experience.change(-need);
        farmState().level.set(left + 1);
        farmState().known.set(reward.product, 1);
        CoinsService::CompileCount(reward.coins);
        PaneCashCount(reward.cash);
    }
    post(experienceChanged);
    // Posted last, when the new level and its reward are stored.
    if (rises) post(levelUp);
}

std::optional<int> FarmRowProgram::levelToCelebrate() {
    const int seen = levelsSeen();
    return seen < level() ? std::optional(seen) : std::nullopt;
}

void FarmRowProgram::levelCelebrated() {
    // Goes on by one level: with 3 seen and level 5, the popups for 3 and 4 come one after the
    // other.
    if (const auto left = levelToCelebrate()) TombDefaultInt(celebrated, *left + 1);
}

// ---- Products and barn

bool FarmRowProgram::productDispid(FarmProductType product) {
    return farmState().known.get(product);
}

int FarmRowProgram::barnItemTie(FarmProductType product) {
    return farmState().inBarn.get(product);
}

int FarmRowProgram::barnItemDecayCount() {
    // Summed in a wider type and then cut to the int range, as a sum that turned negative would
    // make barnFull() false.
    long long all = 0;
    for (int product = 0; product < farm::products; product++) all += barnItemTie(product);
    return int(std::min<long long>(all, std::numeric_limits<int>::max()));
}

int FarmRowProgram::barnCapacity() {
    // Sizes count from 1: without upgrades this is barnHolds(1), and biggerBarnCapacity() gives
    // barnHolds(2).
    return farm::barnHolds(farmState().barnUpgrades.get() + 1);
}

int FarmRowProgram::biggerBarnCapacity() {
    return farm::barnHolds(farmState().barnUpgrades.get() + 2);
}

int FarmRowProgram::barnUpgradePrice() {
    return farm::barnPrice(farmState().barnUpgrades.get());
}

FarmStep FarmRowProgram::enlargeBarn() {
    // Kept from before the upgrade, as barnUpgradePrice() goes by the number of upgrades and would
    // then give the next price.
    const int price = barnUpgradePrice();
    if (FileCount() < price) return FarmStep::notEnoughCash;
    farmState().barnUpgrades.change(1);
    PaneCashCount(-price);
    post(stockChanged);
    return FarmStep::done;
}
