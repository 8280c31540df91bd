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
#include "merge/rules/Orders.h"
#include "merge/rules/Storage.h"
#include "shell/Parts.h"

using engine::Store;

namespace merge::kept {

namespace {
StarList list("merge_config");
constexpr StarEntry any{}, yes{.most = 1}, daily{.most = 1000}, dayOfYear{.most = 365};
} // namespace

const StarNumber marketChanges(list, any);
const StarNumber marketOffers(list, {.times = 48});
const StarNumber videoItem(list, {.most = 9999});
const StarNumber rubies(list, any);
const StarNumber townOrdersEnd(list, any);
const StarNumber queuedChests(list, {.most = mostChests, .times = 3, .stays = true});
const StarNumber lastVisit(list, {.at = 56});
const StarNumber rubyLesson(list, {.most = 2});
const StarNumber bubbleVideos(list, daily), bubbleVideoDay(list, dayOfYear);
const StarNumber chestVideos(list, daily), chestVideoDay(list, dayOfYear);
const StarMoment chestsChanged(list, any);
const StarNumber townPhase(list, {.most = 4}), townPaid(list, {.most = 5});
const StarNumber planes(list, any), planeTimers(list, {.times = 51}), planesHidden(list, yes);
const StarNumber planeStops(list, {.most = 1'000'000});
const StarNumber drops(list, any), isVip(list, yes);
const StarNumber freeTaken(list, {.most = 25}), vipTaken(list, {.most = 25});
const StarNumber welcomeShown(list, yes);
const StarNumber resets(list, {.stays = true});

} // namespace merge::kept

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
    kept::list.reset();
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
