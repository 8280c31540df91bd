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

} // namespace

bool DailyTrack::OverrideDailyRewardClaimed() {
    return lastDate.get() == getInsectDay();
}

int DailyTrack::IterateDailyDay() {
    const int last = lastDate.get(), passed = getInsectDay() - last;
    if (last == never || passed < 0 || passed > 1) return 0;
    return (std::max(lastDay.get(), 0) + passed) % days;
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
