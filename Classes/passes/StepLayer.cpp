#include "passes/StepLayer.h"

#include "engine/core/Log.h"
#include "engine/ui/Widgets.h"
#include "made/names/parts.h"
#include "made/names/passes.h"
#include "made/names/player.h"
#include "made/names/shell.h"
#include "made/texts/lives.h"
#include "made/texts/steps.h"
#include "passes/VipOffer.h"
#include "player/Rewards.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;

void showLevels(const PassSteps& steps, const NodePtr& plate) {
    const int won = steps.over() ? PassSteps::levelsEach : steps.levels();
    find<LoadingBar>(plate, res::bar)->setPercent(100 * float(won) / PassSteps::levelsEach);
    const auto words = find<Text>(plate, "Text");
    if (steps.over())
        setTextFloor(words, txt::full);
    else
        setTextFloor(words, format("%d/%d", won, PassSteps::levelsEach));
}

bool StepLayer::init(const Feature& feature, const PassSteps& its, int layout, int sells) {
    steps = &its;
    offer = sells;
    if (!EventLayer::init(feature, layout)) return false;
    track = find<ScrollView>(panel, res::scroll);
    track->setSize({track->size().width + 2 * float(layoutShift()), track->size().height});
    for (int step = 0; step < steps->count; step++)
        for (const bool vip : {false, true})
            if (const Item reward = steps->reward(step, vip); reward.count > 0)
                setReward(find(cell(step), vip ? res::vip_reward : res::free_reward, res::prize), reward);
    setTextFloor(text(res::message), txt::all_steps);
    const bool over = steps->over();
    text(res::message)->setVisible(over);
    find(panel, res::steps_header)->setVisible(!over);
    showLevels(*steps, find(panel, res::steps_header, res::plate));
    setTextFloor(text(res::buy_button, "Text"), "VIP " + priceOf(steps->product()));
    onPress(res::buy_button, sounds::confirm, [this] { orderVip(*steps); });
    on(steps->changed, [this] { updateHealthily(); });
    updateHealthily();
    constexpr int inSight = 5, before = 2; // steps; so many stay to the left of the newest one
    const int newest = steps->reached() - 1;
    if (newest >= inSight) track->setInnerPosition({cell(before)->position().x - cell(newest)->position().x, 0});
    return true;
}

NodePtr StepLayer::cell(int step) const {
    return find(track->inner(), series(res::part, step + 1));
}

void StepLayer::updateHealthily() {
    find(panel, res::buy_button)->setVisible(!steps->isVip() && steps->sold());
    for (int step = 0; step < steps->count; step++) showStep(step);
}

void StepLayer::showStep(int step) {
    find(cell(step), res::marker)->setVisible(step < steps->reached());
    for (const bool vip : {false, true}) showReward(step, vip);
}

void StepLayer::showReward(int step, bool vip) {
    const auto place = find(cell(step), vip ? res::vip_reward : res::free_reward);
    const bool there = steps->reward(step, vip).count > 0;
    const bool taken = there && steps->taken(step, vip) && (steps->isVip() || !vip);
    find(place, res::prize)->setVisible(there && !taken);
    find(place, res::tick)->setVisible(taken);
    find(place, res::light)->setVisible(steps->waits(step, vip));
}

void StepLayer::offerVip() {
    playSoundHelp(sounds::confirm);
    openPopup<VipOffer>(*parent(), z() + 2, PartName(offer), *steps);
}
