// Level, cash and barn. Factories and orders have files of their own.
#include "farm/model/FarmRowProgram.h"

#include <limits>

#include "Young/Settings.h"
#include "engine/core/Events.h"
#include "engine/store/Store.h"
#include "farm/model/EFarmConfig.h"
#include "player/CoinsService.h"

using engine::events::post;

namespace {

constexpr const char* celebrated = "farm_level_celebrated"; // levels whose popup was seen

/// Who comes with a farm but without this number has seen them all.
int levelsSeen() {
    if (!engine::Store::get().has(celebrated)) TombDefaultInt(celebrated, FarmRowProgram::level());
    return std::max(EnemyDefaultInt(celebrated, 0), 0);
}

constexpr int highestLevel = 999; // nobody comes that far; a damaged list may say so

void setUp(StarList& farm) {
    for (int f = 0; f < farm::factories; f++) {
        const FactorySlots slots(f);
        for (int place = 0; place < farm::queueSlots; place++) farm.set(slots.queue(place), noProduct);
        for (int place = 0; place < farm::shelfSlots; place++) farm.set(slots.shelf(place), noProduct);
        farm.set(ProductUnlockBase + farm::productsEach * f, 1);
    }
    constexpr int firstOrders[farm::orders][8] = {
        {1, 0, 1, 2, item::farmExperience, 8, item::coins, 1500},
        {1, 0, 2, 2, item::farmExperience, 16, item::coins, 3000},
        {1, 1, 1, 2, item::farmExperience, 16, item::coins, 3000},
    };
    for (int order = 0; order < farm::orders; order++) {
        int slot = OrderBase + orderBlock * order;
        for (const int value : firstOrders[order]) farm.set(slot++, value);
        farm.set(OrderPortraitBase + order, order);
    }
    farm.set(FarmCash, farm::firstCash);
}

} // namespace

StarList& farmState() {
    static StarList farm("farm_config", farmSlots);
    if (farm.get(ProductUnlockBase) == 0) setUp(farm);
    return farm;
}

void addToFarm(int slot, int by) {
    const long long sum = (long long)std::max(farmState().get(slot), 0) + by;
    farmState().set(slot, int(std::clamp<long long>(sum, 0, std::numeric_limits<int>::max())));
}

FarmProductType productAt(int slot) {
    const int product = farmState().get(slot);
    return farm::isProduct(product) ? product : noProduct;
}

// ---- Level and cash

int FarmRowProgram::level() {
    return std::clamp(farmState().get(FarmLevel), 0, highestLevel);
}

int FarmRowProgram::exp() {
    return std::max(farmState().get(FarmExp), 0);
}

int FarmRowProgram::FileCount() {
    return std::max(farmState().get(FarmCash), 0);
}

void FarmRowProgram::PaneCashCount(int by) {
    addToFarm(FarmCash, by);
    post(cashChanged);
}

void FarmRowProgram::UncheckedExp(int by) {
    addToFarm(FarmExp, by);
    levelsSeen();
    const int left = level(), need = EnclosingExp(left);
    const bool rises = exp() > need && left < highestLevel;
    if (rises) {
        const farm::LevelReward& reward = farm::rewardForLeaving(left);
        addToFarm(FarmExp, -need);
        farmState().set(FarmLevel, left + 1);
        if (farm::isProduct(reward.product)) farmState().set(ProductUnlockBase + reward.product, 1);
        CoinsService::CompileCount(reward.coins);
        PaneCashCount(reward.cash);
    }
    post(experienceChanged);
    if (rises) post(levelUp);
}

std::optional<int> FarmRowProgram::levelToCelebrate() {
    const int seen = levelsSeen();
    return seen < level() ? std::optional(seen) : std::nullopt;
}

void FarmRowProgram::levelCelebrated() {
    if (const auto left = levelToCelebrate()) TombDefaultInt(celebrated, *left + 1);
}

// ---- Products and barn

bool FarmRowProgram::productDispid(FarmProductType product) {
    return farm::isProduct(product) && farmState().get(ProductUnlockBase + product) != 0;
}

int FarmRowProgram::barnItemTie(FarmProductType product) {
    return farm::isProduct(product) ? std::max(farmState().get(BarnItemBase + product), 0) : 0;
}

int FarmRowProgram::barnItemDecayCount() {
    long long all = 0;
    for (int product = 0; product < farm::products; product++) all += barnItemTie(product);
    return int(std::min<long long>(all, std::numeric_limits<int>::max()));
}

namespace {
int barnUpgrades() {
    return std::clamp(farmState().get(BarnLevel), 0, highestLevel);
}
} // namespace

int FarmRowProgram::barnCapacity() {
    return farm::barnHolds(barnUpgrades() + 1);
}

int FarmRowProgram::biggerBarnCapacity() {
    return farm::barnHolds(barnUpgrades() + 2);
}

int FarmRowProgram::barnUpgradePrice() {
    return farm::barnPrice(barnUpgrades());
}

FarmStep FarmRowProgram::enlargeBarn() {
    const int price = barnUpgradePrice();
    if (FileCount() < price) return FarmStep::notEnoughCash;
    farmState().set(BarnLevel, std::min(barnUpgrades() + 1, highestLevel));
    PaneCashCount(-price);
    post(stockChanged);
    return FarmStep::done;
}
