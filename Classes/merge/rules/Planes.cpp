#include "merge/rules/Planes.h"

#include <algorithm>

#include "Young/Clock.h"
#include "engine/core/Events.h"
#include "merge/rules/BuildMap.h"
#include "merge/rules/MergeConfig.h"
#include "merge/rules/MergeState.h"
#include "player/Rewards.h"

namespace merge::planes {

namespace {

constexpr int wait = 4 * 3600, first = 100, later = 10;

constexpr GameItem chest = item::mergeChest, bigChest = item::secondMergeChest, richPig = item::fourthPiggy;
constexpr Stop stops[] = {{{chest, 2}, 80},
                          {{item::ruby, 10}, 120},
                          {{item::mixedBag, 1}, 180},
                          {{item::coins, 4000}, 240},
                          {{chest, 2}, 300},
                          {{item::coins, 5000}, 400},
                          {{chest, 3}, 500},
                          {{item::ruby, 15}, 600},
                          {{richPig, 1}, 800},
                          {{item::coins, 5000}, 1000},
                          {{chest, 3}, 1200},
                          {{item::coins, 6000}, 1400},
                          {{chest, 4}, 1600},
                          {{item::ruby, 20}, 1800},
                          {{item::secondMixedBag, 1}, 2000},
                          {{item::coins, 6000}, 2400},
                          {{chest, 4}, 2800},
                          {{item::coins, 8000}, 3200},
                          {{bigChest, 1}, 3600},
                          {{item::ruby, 30}, 4000},
                          {{richPig, 1}, 4500},
                          {{item::coins, 8000}, 5000},
                          {{bigChest, 1}, 6000},
                          {{item::coins, 10'000}, 7000},
                          {{item::ruby, 40}, 8000},
                          {{item::coins, 10'000}, 9000},
                          {{richPig, 2}, 10'000},
                          {{item::coins, 10'000}, 11'000},
                          {{bigChest, 2}, 12'000}};

/// Where the time is kept at which a piece has planes again.
int timer(int phase, int piece) {
    return 10 * phase + piece - map::size(phase);
}

} // namespace

int count() {
    return kept::planes.get();
}

int at(int phase, int piece) {
    if (!map::isBuilt(phase, piece) || map::pieces(phase)[size_t(piece)].base < 0) return 0;
    return kept::planeTimers.get(timer(phase, piece)) ? later : first;
}

int secondsLeft(int phase, int piece) {
    const int left = at(phase, piece) ? kept::planeTimers.get(timer(phase, piece)) - DeferAllSecs() : 0;
    return std::clamp(left, 0, wait);
}

int take(int phase, int piece) {
    const int got = at(phase, piece);
    if (!got || secondsLeft(phase, piece)) return 0;
    kept::planeTimers.set(timer(phase, piece), DeferAllSecs() + wait);
    kept::planes.change(got);
    engine::events::post(changed);
    return got;
}

bool shown() {
    return !kept::planesHidden.get();
}
void show(bool on) {
    kept::planesHidden.set(!on);
    engine::events::post(changed);
}

Stop stop(int which) {
    constexpr int all = int(std::size(stops)), goRound = 8; // the last ones come again and again
    if (which < all) return stops[which];
    const int beyond = which - all;
    return {stops[all - goRound + beyond % goRound].reward, 12'000 + 1000 * beyond};
}
int nextStop() {
    return kept::planeStops.get();
}
bool canTakeReward() {
    return count() >= stop(nextStop()).planes;
}
Item takeReward() {
    if (!canTakeReward()) return {item::coins, 0};
    const Item won = stop(nextStop()).reward;
    kept::planeStops.change(1);
    credit(won);
    engine::events::post(changed);
    return won;
}

} // namespace merge::planes
