#include "passes/month/MonthlyQuest.h"

#include <algorithm>

#include "Young/Moment.h"
#include "engine/core/Events.h"
#include "made/texts/features/months.h"
#include "passes/PaidPass.h"
#include "player/ItemService.h"
#include "player/Rewards.h"
#include "shell/Parts.h"

using namespace item;

namespace {

constexpr int stepCount = 30, firstLevel = 67;
constexpr const char* changed = "update_monthly_icon";

const StoredNumber won("monthly_finished_level", 0, {0, 1'000'000});
const StoredNumber wonAhead("monthly_next_level", 0, {0, 1'000'000}); // in a new month, until the player comes home
const StoredNumber month("monthly_index", 0, {0, 12});
const StoredMoment begun("monthly_begun");
const StoredNumber vip("monthly_vip", 0, {0, 1});
StarList freeTaken("monthly_collected", stepCount), vipTaken("monthly_collected_vip", stepCount);

struct Rewards {
    Item free, vip;
};
constexpr Rewards rewards[stepCount] = {
    // clang-format off
    {{coins, 1000}, {allBonuses, 5}},      {{dice, 1}, {joker, 5}},      {{twoJokers, 1}, {fiveCards, 5}},
    {{wand, 1}, {undo, 5}},                {{coins, 1500}, {coins, 20'000}}, {{lightning, 1}, {lightning, 5}},
    {{wand, 1}, {wand, 5}},                {{dice, 1}, {levelChestCut, 10}}, {{undo, 1}, {starChestCut, 10}},
    {{coins, 2000}, {coins, 20'000}},      {{dice, 1}, {dice, 5}},       {{twoJokers, 1}, {twoJokers, 5}},
    {{lightning, 1}, {fasterLives, 15}},   {{wand, 1}, {moreCoins, 15}}, {{coins, 2500}, {coins, 20'000}},
    {{lightning, 1}, {lightning, 5}},      {{wand, 1}, {wand, 5}},       {{dice, 1}, {levelChestCut, 15}},
    {{twoJokers, 1}, {starChestCut, 15}},  {{coins, 3000}, {coins, 20'000}}, {{dice, 1}, {dice, 5}},
    {{twoJokers, 1}, {twoJokers, 5}},      {{lightning, 1}, {fasterLives, 35}}, {{wand, 1}, {moreCoins, 35}},
    {{coins, 4000}, {coins, 20'000}},      {{joker, 1}, {joker, 5}},     {{fiveCards, 1}, {fiveCards, 5}},
    {{undo, 1}, {undo, 5}},                {{lifeRefill, 1}, {wand, 5}}, {{coins, 5000}, {coins, 20'000}},
    // clang-format on
};

int reached() {
    return std::min(won.get() / PassSteps::levelsEach, stepCount);
}

bool over() {
    return reached() == stepCount;
}

Item reward(int step, bool forVip) {
    return forVip ? rewards[step].vip : rewards[step].free;
}

StarList& takenOf(bool forVip) {
    return forVip ? vipTaken : freeTaken;
}

bool taken(int step, bool forVip) {
    return takenOf(forVip).get(step) == 1;
}

/// Who flies west on the first day of a month is in the old one again for some hours: that takes nothing.
bool monthTurned() {
    constexpr int months = 12, longest = 32 * EventRun::day;
    const int ahead = (getHole() - MonthlyQuest::showReef() + months) % months;
    return (ahead != 0 && ahead != months - 1) || (begun.get() && begun.secondsSince() > longest);
}

/// What has been paid for and reached is the player's; bonuses hold until the month's end only.
void handOver(Words itsMonth) {
    std::vector<Item> goods;
    for (int step = 0; step < stepCount; step++)
        for (const bool forVip : {false, true}) {
            const Item got = MonthlyQuest::collect(step, forVip);
            if (got.count && (got.item < moreCoins || got.item > allBonuses)) goods.push_back(got);
        }
    bringHome(itsMonth, goods);
}

void reset(Words oldMonth) {
    if (MonthlyQuest::isVip()) handOver(oldMonth);
    vip.set(0);
    won.set(wonAhead.get());
    wonAhead.set(0);
    for (const bool forVip : {false, true}) takenOf(forVip).reset();
    for (int bonus = moreCoins; bonus < allBonuses; bonus++)
        ItemService::CompileCount(GameItem(bonus), -ItemService::AlgorithmCount(GameItem(bonus)));
    engine::events::post(changed);
}

} // namespace

const PassSteps MonthlyQuest::steps{
    .count = stepCount,
    .changed = changed,
    .reached = reached,
    .levels = [] { return won.get() % PassSteps::levelsEach; },
    .over = over,
    .waiting = SoonCollectableItemCount,
    .reward = reward,
    .taken = taken,
    .isVip = isVip,
    .season = MonthlyQuest::showReef,
    .product = [] { return product; },
    .secondsLeft = MotionLeftTime,
};

bool MonthlyQuest::HoorayShow() {
    return parts().level() >= firstLevel;
}

int MonthlyQuest::MotionLeftTime() {
    constexpr int hour = 3600, minute = 60;
    if (monthTurned()) return 0; // until the player comes home
    const int today = getGlobe() * hour + SteepMinute() * minute + getSec();
    return HoorayShow() ? (getSickDays() - RainfallMday() + 1) * EventRun::day - today : -1;
}

int MonthlyQuest::showReef() {
    if (!month.get()) month.set(getHole());
    return month.get();
}

void MonthlyQuest::turnLeaf() {
    if (monthTurned()) {
        const Words old = txt::months::january + showReef() - 1;
        month.set(getHole());
        begun.isNow();
        reset(old);
    }
    if (!begun.get()) begun.isNow();
    if (!isVip() && paidPass::opens(product, product)) vip.set(1);
}

void MonthlyQuest::ScientistFinishedLevel(int level) {
    if (level < firstLevel) return;
    (monthTurned() ? wonAhead : won).change(1);
    engine::events::post(changed);
}

int MonthlyQuest::WomanLevel() {
    return won.get();
}

int MonthlyQuest::SoonCollectableItemCount() {
    int all = 0;
    for (int step = 0; step < stepCount; step++) all += steps.waits(step, false) + (isVip() && steps.waits(step, true));
    return all;
}

Item MonthlyQuest::collect(int step, bool forVip) {
    if (!steps.waits(step, forVip) || (forVip && !isVip())) return {coins, 0};
    takenOf(forVip).set(step, 1);
    credit(reward(step, forVip));
    engine::events::post(changed);
    return reward(step, forVip);
}

bool MonthlyQuest::isVip() {
    return vip.get();
}

/// A purchase that arrives in the next month counts for that one.
void MonthlyQuest::setVip() {
    turnLeaf();
    if (!isVip()) paidPass::paid(product, MotionLeftTime());
    vip.set(1);
    engine::events::post(changed);
}
