#include "merge/rules/MergeConfig.h"

#include <algorithm>

#include "Young/Clock.h"
#include "engine/core/Events.h"
#include "engine/store/Store.h"
#include "merge/Merge.h"
#include "merge/rules/Album.h"
#include "merge/rules/BuildMap.h"
#include "merge/rules/BuildTrack.h"
#include "merge/rules/MergeBoard.h"
#include "merge/rules/MergeChests.h"
#include "merge/rules/MergeState.h"
#include "merge/rules/Orders.h"
#include "merge/rules/Storage.h"
#include "player/Rewards.h"
#include "shell/Parts.h"

using engine::Store;

using namespace merge;

namespace {

/// What could still be built, delivered and taken is the player's, and the rest is sold.
std::vector<Item> settle() {
    std::vector<Item> goods;
    int coins = 0;
    for (auto ready = track::ready(); !ready.empty(); ready = track::ready())
        coins += track::build(ready.front()).coins;
    for (const Order& order : orders.all())
        while (!onBoard(order.reward.item) && orders.deliver(order)) addTo(goods, order.reward);
    for (int type = 1; type < kinds; type++)
        for (int level = 1; level <= topLevel(type); level++) addTo(goods, album::take({type, level}));
    const auto toCoins = [&](int cell) { coins += at(cell).item.type == coinHeap ? use(cell).coins : sell(cell); };
    for (int cell = 0; cell < cells; cell++) toCoins(cell);
    for (int place = 0; place < storage::places(); place++) toCoins(storage::takeOut(place));
    addTo(goods, {item::coins, coins});
    return goods;
}

} // namespace

int MergeConfig::secondsLeft() {
    constexpr const char* key = "merge_endtime";
    if (parts().level() < leastLevel) return -1;
    const double now = DeferAllSecs(), end = Store::get().real(key);
    // Where it lies further ahead than it can, nobody loses their board for that.
    if (end > 0 && now - end < rests) return now >= end ? -1 : int(std::min<double>(end - now, lasts));
    if (kept::lastVisit.get()) {
        Store::get().set(key, now); // it is over: what is won now waits for the next one
        parts().bringHome(mergeBoard.name, settle());
    }
    Store::get().set(key, now + lasts);
    features::beginAnew(mergeBoard, reset);
    return lasts;
}

void MergeConfig::reset() {
    kept::state.reset();
    kept::resets.change(1);
    track::reset();
    map::reset();
    resetOrders();
    album::reset();
    storage::reset();
    chests::reset();
    deal();
    engine::events::post(begun);
}

bool MergeConfig::isKnown() {
    return kept::welcomeShown.get();
}

void MergeConfig::setKnown() {
    kept::welcomeShown.set(1);
}

int MergeConfig::rubies() {
    return kept::rubies.get();
}

void MergeConfig::addRubies(int by) {
    kept::rubies.change(by);
    engine::events::post(rubiesChanged);
}

bool MergeConfig::payRubies(int price) {
    if (rubies() < price) {
        engine::events::post(tooFewRubies);
        return false;
    }
    addRubies(-price);
    return true;
}
