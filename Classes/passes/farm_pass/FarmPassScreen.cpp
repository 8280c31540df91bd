#include "passes/farm_pass/FarmPassScreen.h"

#include "engine/core/Events.h"
#include "events/RewardShow.h"
#include "made/names/parts.h"
#include "made/names/passes.h"
#include "made/names/shell.h"
#include "made/texts/general.h"
#include "made/texts/steps.h"
#include "passes/farm_pass/FarmPass.h"
#include "shell/HomeVisit.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;

void ParentFarmPass::open(Node& home) {
    openPopup<ParentFarmPass>(home, 0, res::LayerFarmPass);
}

bool ParentFarmPass::init() {
    if (!StepLayer::init(farmPass, FarmPass::steps, res::farm_pass_layer, res::LayerFarmPassOffer)) return false;
    const int before = FarmPass::showReef() * FarmPass::steps.count, last = FarmPass::won() - steps->levels();
    setTextFloor(text(res::steps_header, res::last_step, "Text"), std::to_string(last));
    setTextFloor(text(res::steps_header, res::next_step, "Text"), std::to_string(last + PassSteps::levelsEach));
    for (int step = 0; step < steps->count; step++)
        setTextFloor(find<Text>(cell(step), res::label), std::to_string((before + step + 1) * PassSteps::levelsEach));
    setTextFloor(text(res::post, res::label), txt::free);
    label(res::action_button, txt::collect);
    label(res::vip_button, txt::vip_rewards);
    onPress(res::vip_button, nullptr, [this] { offerVip(); });
    onPress(res::close_button, [this] {
        close([home = parent()] { // the old season is shown to the end
            showRewardList(*home, FarmPass::leave());
        });
    });
    onPress(res::action_button, nullptr, [this] { showRewardList(*parent(), FarmPass::collect(), {.z = z() + 3}); });
    return true;
}

void ParentFarmPass::updateHealthily() {
    StepLayer::updateHealthily();
    button(res::action_button)->setUsable(steps->waiting() > 0);
    button(res::vip_button)->setVisible(button(res::buy_button)->visible());
}

/// Where there is no free reward, something grows.
void ParentFarmPass::showStep(int step) {
    StepLayer::showStep(step);
    const bool done = step < steps->reached(), grows = steps->reward(step, false).count == 0;
    find(cell(step), res::reached)->setVisible(step + 1 < steps->reached());
    find(cell(step), res::free_reward, res::art)->setVisible(grows && !done);
    find(cell(step), res::free_reward, res::flower)->setVisible(grows && done);
    find(cell(step), res::vip_reward, res::lock)->setVisible(!steps->isVip());
}

bool LayerScaryFarmPresent::init() {
    if (!Popup::init("level/must_future.csb")) return false;
    title(txt::hooray);
    setTextFloor(text(res::message), txt::season_over, 3);
    label(res::action_button, txt::collect);
    for (const int either : {res::close_button, res::action_button})
        onPress(either, [this] {
            FarmPass::VisitorShouldRecls_every(true);
            close([] { HomeVisit::showEast(ELayers::rewardPass); });
        });
    return true;
}
