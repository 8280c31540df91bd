// A pass that has been paid for still owes something at its end: what the player has reached there and hasn't taken.
// That comes by itself, in the frame in which the pass closes.
#include <algorithm>

#include "../Commands.h"
#include "../Evening.h"
#include "engine/core/Log.h"
#include "games/boxes/OpenBox.h"
#include "passes/adventure/AdventurePass.h"
#include "passes/month/MonthlyQuest.h"
#include "player/Rewards.h"

namespace {

std::vector<Item> onTrack() {
    std::vector<Item> all;
    for (int tier = 0; tier < pass::tiers; tier++)
        for (const auto line : {pass::Line::free, pass::Line::vip})
            if (pass::canTake(line, tier)) addTo(all, pass::reward(line, tier));
    return all;
}

std::vector<Item> forCrowns() {
    std::vector<Item> all;
    for (int step = 0; step < std::min(boxpass::getOpenHardwareCrown(), boxpass::length); step++) {
        if (step >= boxpass::freeClaimed()) addTo(all, boxpass::freePrize(step));
        if (step >= boxpass::vipClaimed()) addTo(all, boxpass::vipPrize(step));
    }
    return all;
}

/// Bonuses hold until the month's end only.
std::vector<Item> onCalendar() {
    const PassSteps& month = MonthlyQuest::steps;
    std::vector<Item> all;
    for (int step = 0; step < month.count; step++)
        for (const bool vip : {false, true})
            if (const Item reward = month.reward(step, vip); month.waits(step, vip) && reward.item <= item::lifeRefill)
                addTo(all, reward);
    return all;
}

struct PaidPass {
    const char* name;
    bool (*isPaid)();
    bool (*goesOn)(); // also when the player has taken all of it, and may begin a second one
    std::vector<Item> (*owes)();
};
constexpr PaidPass passes[] = {
    {"adventure pass", pass::isVip, [] { return pass::isVip() || pass::secondLap(); }, onTrack},
    {"crown pass", boxpass::isVip, [] { return boxpass::checkActive() != boxpass::Bought::never; }, forCrowns},
    {"month", MonthlyQuest::isVip, MonthlyQuest::isVip, onCalendar},
};

Books::Changes comesHome(const Books& books, bool) {
    static std::vector<Item> owed[std::size(passes)]; // as of the last frame
    static size_t known = 0;
    std::vector<Item> came;
    Books::Changes brings;
    for (const auto& all = allThatCame(); known < all.size(); known++) {
        addTo(came, all[known]);
        books.gets(all[known], brings);
    }
    for (const PaidPass& each : passes) {
        const bool ends = !each.goesOn();
        const auto due = std::exchange(owed[&each - passes], each.isPaid() ? each.owes() : std::vector<Item>());
        for (const auto& [what, count] : due) {
            const auto same = std::ranges::find(came, what, &Item::item);
            if (ends && (same == came.end() || same->count < count))
                throw Mistake(engine::format("the %s closes and still owes %d of item %d", each.name, count, what));
        }
    }
    return brings;
}

const WinHabit home{comesHome};

} // namespace
