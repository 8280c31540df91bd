#include "passes/month/MonthScreen.h"

#include "events/RewardShow.h"
#include "guide/Guide.h"
#include "made/names/parts.h"
#include "made/names/passes.h"
#include "made/names/shell.h"
#include "made/texts/features/months.h"
#include "made/texts/general.h"
#include "made/texts/steps.h"
#include "passes/month/MonthlyQuest.h"
#include "shell/Texts.h"

using namespace engine;

void BetterMonthlyQuest::open(Node& home) {
    openPopup<BetterMonthlyQuest>(home, 0, res::LayerMonthlyQuest);
}

bool BetterMonthlyQuest::init() {
    if (!StepLayer::init(monthlyQuest, MonthlyQuest::steps, res::monthly_layer, res::LayerMonthlyQuestOffer))
        return false;
    title(txt::months::january + MonthlyQuest::showReef() - 1);
    setTextFloor(text(res::steps_header, res::last_step, "Text"), std::to_string(steps->reached()));
    setTextFloor(text(res::steps_header, res::next_step, "Text"), std::to_string(steps->reached() + 1));
    for (int step = 0; step < steps->count; step++) {
        setTextFloor(find<Text>(cell(step), res::label), std::to_string(step + 1));
        const auto taking = find<Button>(cell(step), res::free_reward, res::claim_button);
        setTextFloor(find<Text>(taking, "Text"), txt::collect);
        onPress(taking, nullptr, [this, step] { take(step, false); });
        onPress(find<Button>(cell(step), res::vip_reward, res::vip_claim_button), nullptr,
                [this, step] { take(step, true); });
    }
    after(1 / 3.f, [this] {
        constexpr GuideStep progress{
            .text = txt::guide_month_steps, .textY = 150, .turn = 180, .hand = {0, -80}, .reach = anywhere};
        LayerGuide::instance->tryShow(storedUnder("monthly_guide"), 1, progress, {find(panel, res::steps_header)});
    });
    return true;
}

void BetterMonthlyQuest::updateHealthily() {
    StepLayer::updateHealthily();
    for (int step = 0; step < steps->count; step++)
        find(panel, res::group, series(res::part, step + 1), res::marker)->setVisible(step < steps->reached());
}

/// A reward makes room for its button.
void BetterMonthlyQuest::showStep(int step) {
    constexpr float higher = 21;
    StepLayer::showStep(step);
    for (const bool vip : {false, true}) {
        const auto place = find(cell(step), vip ? res::vip_reward : res::free_reward);
        const auto taking = find<Button>(place, vip ? res::vip_claim_button : res::claim_button);
        const bool waits = steps->waits(step, vip);
        taking->setVisible(waits);
        find(place, res::prize)->setPosition(0, waits ? higher : 0);
        if (vip && steps->isVip()) setTextFloor(find<Text>(taking, "Text"), txt::collect);
    }
}

void BetterMonthlyQuest::take(int step, bool vip) {
    if (vip && !steps->isVip()) return offerVip();
    const Item won = MonthlyQuest::collect(step, vip);
    showRewardList(*parent(), {won}, {.z = z() + 3});
}
