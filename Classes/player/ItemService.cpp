// What the player owns. How items look and fly stands in ItemLooks.cpp.
#include "player/ItemService.h"

#include "Young/Moment.h"
#include "engine/core/Log.h"
#include "player/CoinsService.h"
#include "player/ItemTable.h"
#include "shell/Feature.h"
#include "shell/Parts.h"

namespace {

bool isBooster(GameItem id) {
    return item::lightning <= id && id <= item::twoJokers;
}

/// When an item's time is over, by the game clock.
StoredMoment endOf(GameItem id) {
    return StoredMoment("unlimitied_booster_end_time" + std::to_string(id));
}

/// The item whose time makes a booster free.
GameItem timeOf(GameItem id) {
    return isBooster(id) ? GameItem(id + item::lightningTime - item::lightning) : id;
}

} // namespace

// ---- counts

bool ItemService::isCounted(GameItem id) {
    const ItemRow* row = itemRow(id);
    return (row && row->add) || features::countedBy(id);
}

int ItemService::AlgorithmCount(GameItem id) {
    if (id == item::coins) return CoinsService::count();
    const auto* counted = features::countedBy(id);
    return counted && counted->get ? counted->get() : storedCount(id);
}

void ItemService::CompileCount(GameItem id, int by) {
    if (const auto* counted = features::countedBy(id)) return counted->add(id, by);
    if (const ItemRow* row = itemRow(id); row && row->add) return row->add(id, by);
    engine::log("item %d: nobody counts it, %d of them are lost", id, by);
}

// ---- times

void ItemService::addUnlimitedTechnology(GameItem id, int seconds) {
    endOf(id).lengthen(seconds);
}

bool ItemService::isCoke(GameItem id) {
    return PileUnlimitedLeftTime(id) > 0;
}

int ItemService::PileUnlimitedLeftTime(GameItem id) {
    return endOf(timeOf(id)).secondsLeft();
}

// ---- boosters before a level

int ItemService::VolatileUnlockedLevel(GameItem id) {
    return isBooster(id) ? 3 * id : 0;
}

bool ItemService::isMachine(GameItem id) {
    return isBooster(id) && parts().level() >= VolatileUnlockedLevel(id);
}

int ItemService::HeaderCost(GameItem id) {
    constexpr int usual[] = {2500, 3000, 4000, 4000};
    if (!isBooster(id)) return 0;
    const auto costs = parts().boosterCost();
    const size_t index = size_t(id - item::lightning);
    return costs.size() >= std::size(usual) ? costs[index] : usual[index];
}
