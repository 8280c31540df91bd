#include "home/daily/DailyTrack.h"

#include <algorithm>
#include <utility>

#include "Young/Random.h"
#include "Young/Settings.h"
#include "player/Rewards.h"

namespace {

constexpr int never = -1;
const StoredNumber lastDate("daily_time_day", never, {never, 365}); // days of the year
const StoredNumber lastDay("daily_time_index", never, {never, DailyTrack::days - 1});

/// Days since the last reward. Years turn; and who travels west may be in the day before for a while.
int daysPassed() {
    constexpr int december31 = 364; // or the 30th: a day more then does no harm
    const int last = lastDate.get(), today = getInsectDay();
    if (last >= december31 && today == 0) return 1;
    if (last == 0 && today >= december31) return -1;
    return today - last;
}

} // namespace

bool DailyTrack::OverrideDailyRewardClaimed() {
    return lastDate.get() != never && (daysPassed() == 0 || daysPassed() == -1);
}

int DailyTrack::IterateDailyDay() {
    const int passed = daysPassed();
    if (lastDate.get() == never || passed < -1 || passed > 1) return 0;
    return (std::max(lastDay.get(), 0) + std::max(passed, 0)) % days;
}

std::vector<Item> DailyTrack::claim(Today& today) {
    if (std::exchange(today.claimed, true)) return {};
    lastDay.set(today.day);
    lastDate.set(today.date);
    std::vector<Item> rewards{{item::coins, coins(today.day)}};
    for (int i = 0; i < boosters(today.day); i++) rewards.push_back({GameItem(item::lightning + chance::below(2)), 1});
    std::ranges::for_each(rewards, credit);
    return rewards;
}
