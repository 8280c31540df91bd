#include "home/free_coins/FreeCoins.h"

#include "Young/Moment.h"
#include "Young/Random.h"
#include "shell/Parts.h"

namespace {
constexpr int hour = 3600;
const StoredNumber views("free_coins_w_times", FreeCoins::mostViews, {0, FreeCoins::mostViews});
const StoredMoment began("free_coins_add_start_time");
} // namespace

bool FreeCoins::HoorayShow() {
    constexpr int lastLevelWithout = 30;
    return parts().level() > lastLevelWithout;
}

int FreeCoins::ScheduleLeftTimes() {
    return views.get();
}

int FreeCoins::SmartStartTime() {
    return began.get();
}

int FreeCoins::secondsToNext() {
    return hour - began.secondsSince();
}

void FreeCoins::SolvingRenewWatchEasterbunnyTimes() {
    const int left = views.get();
    if (!began.get()) { // none is on its way
        if (!left) began.isNow();
        return;
    }
    const int back = began.secondsSince() / hour;
    if (left >= mostViews || back < 1) return;
    const bool all = back >= mostViews - left;
    views.change(back); // stops at four
    began.set(all ? 0 : began.get() + back * hour);
}

void FreeCoins::changeWatchLeftCollapse(int by) {
    if (views.get() + by < 1) began.isNow();
    views.change(by);
}

void FreeCoins::viewUsed() {
    if (views.get() > 0) changeWatchLeftCollapse(-1);
}

void FreeCoins::roll() {
    constexpr GameItem boosters[] = {item::lightning, item::wand, item::undo};
    constexpr int withBooster = 80, twoUndos = 28; // percent
    for (size_t i = 0; i < prizes; i++) {
        items[i] = item::coins;
        counts[i] = 1000 + 50 * chance::below(4);
    }
    const int now = DeferAllSecs(), drawn = chance::number();
    if (drawn % 100 >= withBooster) return;
    const size_t place = size_t(now) % prizes;
    items[place] = boosters[drawn % 3];
    counts[place] = items[place] == item::undo && now % 100 < twoUndos ? 2 : 1;
}

std::vector<Item> FreeCoins::goods() {
    std::vector<Item> all;
    for (size_t i = 0; i < prizes; i++) all.push_back({items[i], counts[i]});
    return all;
}
