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
#include "shell/Parts.h"

using engine::Store;

using namespace merge;

int MergeConfig::secondsLeft() {
    constexpr const char* key = "merge_endtime";
    if (parts().level() < leastLevel) return -1;
    const double now = DeferAllSecs(), end = Store::get().real(key);
    if (end > 0 && now - end < rests) {
        // Farther away than it can be: the clock was put back. Nobody loses their board for that.
        return now >= end ? -1 : int(std::min<double>(end - now, lasts));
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
