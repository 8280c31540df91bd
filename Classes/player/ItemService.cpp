// What the player owns. How items look and fly stands in ItemLooks.cpp.
#include "player/ItemService.h"

#include <algorithm>

#include "Young/Clock.h"
#include "Young/Settings.h"
#include "engine/core/Events.h"
#include "player/CoinsService.h"
#include "player/Lives.h"
#include "shell/Feature.h"
#include "shell/Parts.h"

namespace {

constexpr int minute = 60;

struct Range {
    int first, last;
    bool has(GameItem id) const { return first <= id && id <= last; }
};

// Reward popups pay these, and no others.
constexpr Range granted[] = {{item::joker, item::levelCoinTime},
                             {item::pandaHome, item::hammer},
                             {item::pandaMaze, item::pumpkin},
                             {item::candy, item::crown},
                             {item::farmCash, item::farmCash}};

// Nothing to count, or the features' own. A feature that the game doesn't have counts nothing.
constexpr Range notCountedHere[] = {{item::monopolyDice, item::monopolyDice},
                                    {item::dreamDice, item::freeDrop},
                                    {item::journeyDice, item::journeyDice},
                                    {item::piggy, item::hammer},
                                    {item::pandaMaze, item::pumpkin},
                                    {item::candy, item::farmCash}};

constexpr Range boosters{item::lightning, item::twoJokers};

template <size_t n>
bool among(const Range (&ranges)[n], GameItem id) {
    return std::ranges::any_of(ranges, [id](const Range& range) { return range.has(id); });
}

int welcomeGift(GameItem id) {
    if (id == item::joker || id == item::fiveCards) return 2;
    return Range{item::moreCoins, item::allBonuses}.has(id) ? 0 : 3;
}

StoredNumber countOf(GameItem id) {
    constexpr int mostPercent = 1000;
    const bool isBonus = Range{item::moreCoins, item::starChestCut}.has(id);
    return StoredNumber("booster_count" + std::to_string(id), welcomeGift(id), isBonus ? Limits{0, mostPercent} : Limits{});
}
/// When an item's time is over, by the game clock.
StoredNumber endOf(GameItem id) {
    return StoredNumber("unlimitied_booster_end_time" + std::to_string(id));
}

void addPlain(GameItem id, int by) {
    countOf(id).change(by);
    if (id == item::starChestCut) engine::events::post("refresh_star_chest");
    if (id == item::levelChestCut) engine::events::post("refresh_level_chest");
}

bool handOn(GameItem id, int by) {
    const auto* counted = features::countedBy(id);
    if (counted) counted->add(id, by);
    return counted;
}

/// The item whose time makes a booster free.
GameItem timeOf(GameItem id) {
    return boosters.has(id) ? GameItem(id + item::lightningTime - item::lightning) : id;
}

} // namespace

// ---- counts

int ItemService::AlgorithmCount(GameItem id) {
    if (id == item::coins) return CoinsService::count();
    if (const auto* counted = features::countedBy(id); counted && counted->get) return counted->get();
    return countOf(id).get();
}

void ItemService::CompileCount(GameItem id, int by) {
    switch (id) {
        case item::coins:
            return CoinsService::CompileCount(by);
        case item::livesTime:
            return Lives::SilentUnlimitedLiveTime(by * minute);
        case item::lightningTime:
        case item::wandTime:
        case item::diceTime:
        case item::twoJokersTime:
        case item::levelCoinTime:
            return addUnlimitedTechnology(id, by * minute);
        case item::allBonuses:
            for (int each = item::moreCoins; each < item::allBonuses; each++) addPlain(GameItem(each), by);
            return;
        case item::crown: // only won, see FeatureItem
            return;
        default:
            if (!handOn(id, by) && !among(notCountedHere, id)) addPlain(id, by);
    }
}

void ItemService::FeatureItem(GameItem id, int amount) {
    if (id == item::crown)
        handOn(id, amount);
    else if (among(granted, id))
        CompileCount(id, amount);
}

// ---- times

void ItemService::addUnlimitedTechnology(GameItem id, int seconds) {
    endOf(id).set(std::max(DeferAllSecs(), endOf(id).get()) + (long long)seconds);
}

bool ItemService::isCoke(GameItem id) {
    return PileUnlimitedLeftTime(id) > 0;
}

int ItemService::PileUnlimitedLeftTime(GameItem id) {
    return std::max(endOf(timeOf(id)).get() - DeferAllSecs(), 0);
}

// ---- boosters before a level

int ItemService::VolatileUnlockedLevel(GameItem id) {
    return boosters.has(id) ? 3 * id : 0;
}

bool ItemService::isMachine(GameItem id) {
    return boosters.has(id) && parts().level() >= VolatileUnlockedLevel(id);
}

int ItemService::HeaderCost(GameItem id) {
    constexpr int usual[] = {2500, 3000, 4000, 4000};
    if (!boosters.has(id)) return 0;
    const auto costs = parts().boosterCost();
    const size_t index = size_t(id - item::lightning);
    return costs.size() >= std::size(usual) ? costs[index] : usual[index];
}
