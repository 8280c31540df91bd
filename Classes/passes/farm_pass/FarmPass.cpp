#include "passes/farm_pass/FarmPass.h"

#include <algorithm>
#include <array>

#include "Young/Settings.h"
#include "engine/core/Events.h"
#include "player/Rewards.h"
#include "shell/Parts.h"

using namespace item;

namespace {

constexpr int stepCount = 20, seasonLevels = stepCount * PassSteps::levelsEach;
constexpr const char* changed = "update_farm_pass_icon";

const StoredNumber season("flower_show_index", 0, {0, 1000});
const StoredNumber rewardSet("flower_reward_index");
const StoredNumber freeTaken("flower_collect_index"), vipTaken("flower_vcollect_index", -1, {-1}); // steps
const StoredNumber told("flower_reset", 0, {0, 1});

constexpr GameItem none = GameItem(-1);
constexpr GameItem freeRewards[stepCount] = {lightning, none,      wand,      none,      twoJokers, none, dice,
                                             none,      lightning, none,      wand,      none,      dice, none,
                                             twoJokers, none,      lightning, twoJokers, fiveCards, joker};

/// Three take turns.
struct Set {
    int product;
    std::array<Item, stepCount> vip;
};
constexpr Set sets[] = {
    // clang-format off
    {29, {{{lightning, 1}, {dice, 1}, {wand, 1}, {wand, 1}, {twoJokers, 1}, {joker, 1}, {dice, 1}, {undo, 1},
          {lightning, 1}, {lightning, 1}, {wand, 1}, {fiveCards, 1}, {dice, 1}, {wand, 1}, {twoJokers, 1},
          {dice, 1}, {lightning, 1}, {twoJokers, 1}, {fiveCards, 1}, {joker, 1}}}},
    {87, {{{lightning, 7}, {undo, 9}, {wand, 7}, {fiveCards, 1}, {dice, 7}, {joker, 9}, {dice, 7}, {wand, 4},
          {lightning, 7}, {undo, 7}, {wand, 7}, {fiveCards, 9}, {dice, 7}, {dice, 4}, {twoJokers, 7},
          {lightning, 4}, {lightning, 7}, {twoJokers, 7}, {fiveCards, 7}, {joker, 7}}}},
    {88, {{{lightning, 4}, {joker, 5}, {wand, 4}, {joker, 1}, {twoJokers, 4}, {fiveCards, 4}, {dice, 4}, {joker, 3},
          {lightning, 4}, {undo, 6}, {wand, 4}, {twoJokers, 4}, {dice, 4}, {lightning, 4}, {twoJokers, 4},
          {dice, 4}, {lightning, 4}, {twoJokers, 4}, {fiveCards, 4}, {joker, 4}}}},
    // clang-format on
};
const Set& set() {
    return sets[rewardSet.get() % int(std::size(sets))];
}

StoredNumber vip() {
    return StoredNumber("flower_vip" + std::to_string(FarmPass::showReef()), 0, {0, 1});
}

int reached() {
    return std::min(FarmPass::finishDependent(), stepCount);
}

/// A season begins with an empty bar, a finished step shows a full one.
int levels() {
    const int won = FarmPass::won(), ofTen = won % PassSteps::levelsEach;
    const bool begins = won % seasonLevels == 0 && won < parts().lastLevel;
    return ofTen == 0 && !begins ? PassSteps::levelsEach : ofTen;
}

Item reward(int step, bool forVip) {
    if (forVip) return set().vip[size_t(step)];
    return {freeRewards[step], freeRewards[step] != none};
}

bool taken(int step, bool forVip) {
    return step < (forVip ? vipTaken : freeTaken).get();
}

} // namespace

const PassSteps FarmPass::steps{
    .count = stepCount,
    .changed = changed,
    .reached = reached,
    .levels = levels,
    .over = checkShowIdentifierRewards,
    .waiting = SoonCollectableItemCount,
    .reward = reward,
    .taken = taken,
    .isVip = isVip,
    .season = [] { return FarmPass::showReef() + 1; },
    .product = [] { return set().product; },
    .sold = [] { return FarmPass::won() < parts().lastLevel; },
};

bool FarmPass::HoorayShow() {
    constexpr int lastLevelWithout = 35;
    return parts().level() > lastLevelWithout;
}

int FarmPass::won() {
    return parts().level() < parts().lastLevel ? parts().level() - 1 : parts().lastLevel;
}

/// One that the player hasn't come to yet would bring nothing for hundreds of levels.
int FarmPass::showReef() {
    return std::min(season.get(), (parts().level() - 1) / seasonLevels);
}

bool FarmPass::checkShowIdentifierRewards() {
    return (showReef() + 1) * seasonLevels < parts().level();
}

void FarmPass::VisitorShouldRecls_every(bool knows) {
    told.set(knows);
}

std::vector<Item> FarmPass::leave() {
    if (!told.get()) return {};
    told.set(0);
    const auto left = collect();
    season.set(showReef() + 1);
    rewardSet.change(1);
    freeTaken.set(0);
    vipTaken.set(0);
    engine::events::post(changed);
    return left;
}

int FarmPass::finishDependent() {
    return std::max(won() - showReef() * seasonLevels, 0) / PassSteps::levelsEach;
}

int FarmPass::SoonCollectableItemCount() {
    int all = 0;
    for (int step = 0; step < stepCount; step++)
        for (const bool forVip : {false, true})
            if ((isVip() || !forVip) && steps.waits(step, forVip)) all += reward(step, forVip).count;
    return all;
}

std::vector<Item> FarmPass::collect() {
    std::vector<Item> goods;
    const auto take = [&](bool forVip) {
        for (int step = 0; step < stepCount; step++)
            if (steps.waits(step, forVip)) goods.push_back(reward(step, forVip));
        const StoredNumber& done = forVip ? vipTaken : freeTaken;
        done.set(std::max(done.get(), finishDependent()));
    };
    if (isVip()) take(true);
    take(false);
    std::ranges::for_each(goods, credit);
    engine::events::post(changed);
    return goods;
}

bool FarmPass::isVip() {
    return vip().get();
}

std::vector<Product> FarmPass::products() {
    return {{sets[0].product}, {sets[1].product}, {sets[2].product}};
}

/// All of the season's rewards so far wait for a new VIP.
void FarmPass::setVip() {
    vip().set(1);
    vipTaken.set(0);
    engine::events::post(changed);
}
