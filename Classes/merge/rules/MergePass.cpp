#include "merge/rules/MergePass.h"

#include <algorithm>

#include "engine/core/Events.h"
#include "merge/rules/MergeConfig.h"
#include "merge/rules/MergeState.h"
#include "player/Rewards.h"

namespace merge::pass {

namespace {

constexpr GameItem chest = item::mergeChest, bigChest = item::secondMergeChest, greatChest = item::thirdMergeChest;
constexpr GameItem bag = item::mixedBag, bigBag = item::secondMixedBag, pig = item::piggy, fatPig = item::secondPiggy;

struct Tier {
    int drops;
    Item free, vip;
};
constexpr Item none{item::coins, 0};
constexpr Tier table[tiers] = {
    {10, {chest, 3}, {greatChest, 1}},
    {20, none, {bigChest, 1}},
    {30, {item::coins, 3000}, {item::coins, 10'000}},
    {40, none, {chest, 1}},
    {50, {pig, 1}, {fatPig, 1}},
    {70, none, {chest, 1}},
    {90, {item::coins, 3000}, {item::coins, 10'000}},
    {110, none, {item::wildBlue, 1}},
    {125, {bag, 1}, {bigBag, 1}},
    {140, none, {chest, 1}},
    {155, {item::coins, 3000}, {item::coins, 10'000}},
    {170, none, {item::wildBlue, 1}},
    {185, {item::wildChest, 1}, {bigChest, 1}},
    {200, none, {chest, 1}},
    {220, {item::coins, 3000}, {item::coins, 10'000}},
    {240, none, {chest, 1}},
    {260, {pig, 1}, {fatPig, 1}},
    {280, none, {chest, 1}},
    {300, {item::coins, 3000}, {item::coins, 10'000}},
    {320, none, {item::wildBlue, 1}},
    {340, {bigBag, 1}, {bigBag, 1}},
    {360, none, {chest, 1}},
    {390, {item::coins, 3000}, {item::coins, 10'000}},
    {420, none, {chest, 1}},
    {450, {chest, 3}, {greatChest, 1}},
};

const StarNumber& taken(Line line) {
    return line == Line::free ? kept::freeTaken : kept::vipTaken;
}

/// What can be taken on a line.
std::vector<Item> ready(Line line) {
    std::vector<Item> all;
    if (line == Line::vip && !isVip()) return all;
    for (int tier = taken(line).get(); tier < reached(); tier++)
        if (reward(line, tier).count) all.push_back(reward(line, tier));
    return all;
}

} // namespace

int drops() {
    return kept::drops.get();
}
void addDrops(int by) {
    kept::drops.change(by);
    engine::events::post(changed);
}
int dropsFor(int tier) {
    return table[tier].drops;
}
int reached() {
    return int(std::ranges::count_if(table, [](const Tier& tier) { return tier.drops <= drops(); }));
}

Item reward(Line line, int tier) {
    return line == Line::free ? table[tier].free : table[tier].vip;
}
bool isTaken(Line line, int tier) {
    return tier < taken(line).get();
}
int waiting() {
    return int(ready(Line::free).size() + ready(Line::vip).size());
}

std::vector<Item> take() {
    std::vector<Item> won;
    for (const Line line : {Line::vip, Line::free}) {
        for (const Item& one : ready(line)) {
            credit(one);
            addTo(won, one);
        }
        if (line == Line::free || isVip()) taken(line).set(reached());
    }
    engine::events::post(changed);
    return won;
}

bool isVip() {
    return kept::isVip.get();
}
std::vector<Item> late() {
    std::vector<Item> all;
    for (int tier = 0; tier < tiers && MergeConfig::secondsLeft() < 1; tier++) addTo(all, reward(Line::vip, tier));
    return all;
}
void setVip() {
    if (MergeConfig::secondsLeft() < 1) return;
    kept::isVip.set(1);
    engine::events::post(changed);
}

} // namespace merge::pass
