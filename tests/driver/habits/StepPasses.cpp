#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "Young/Settings.h"
#include "engine/core/Log.h"
#include "passes/farm_pass/FarmPass.h"
#include "passes/month/MonthlyQuest.h"

namespace {

/// All that waits on the stand comes with one press.
void takeAll(Evening& player, const std::string& button) {
    const PassSteps& pass = FarmPass::steps;
    Books::Changes brings;
    for (int step = 0; step < pass.count; step++)
        for (const bool vip : {false, true})
            if ((!vip || pass.isVip()) && pass.waits(step, vip)) player.books.gets(pass.reward(step, vip), brings);
    if (!brings.empty()) player.books.expect("the farm pass", brings);
    player.hammer(button);
    player.books.settle();
}

void farm(Evening& player) {
    if (player.sometimes(20) && screen::seen("LayerFarmPass/vip_button"))
        return player.hammer("LayerFarmPass/vip_button");
    if (screen::enabled("LayerFarmPass/action_button") && player.sometimes(80))
        return takeAll(player, "LayerFarmPass/action_button");
    if (getSkiBool("flower_reset", false)) return takeAll(player, "LayerFarmPass/close_button"); // the season ends
    player.hammer("LayerFarmPass/close_button");
}

void seasonEnds(Evening& player) {
    player.hammer(player.sometimes(50) ? "LayerClaimFarmPass/action_button" : "LayerClaimFarmPass/close_button");
}

/// A leaf of the calendar that can be seen; without being a VIP, half of them lead to the offer.
void month(Evening& player) {
    const PassSteps& pass = MonthlyQuest::steps;
    for (int step = 0; step < pass.count; step++) {
        const bool vip = player.sometimes(50);
        const std::string button = engine::format("LayerMonthlyQuest/part%d/%s", step + 1,
                                                  vip ? "vip_reward/vip_claim_button" : "free_reward/claim_button");
        if (!screen::seen(button) || !screen::onScreen(button)) continue;
        const auto [what, count] = pass.reward(step, vip);
        if ((!vip || pass.isVip()) && what <= item::lifeRefill)
            player.books.expect("a leaf of the calendar", {{what, count}});
        player.tap(button);
        return player.hands.wait(player.look);
    }
    player.hammer("LayerMonthlyQuest/close_button");
}

void offer(Evening& player) {
    const std::string popup = screen::seen("LayerFarmPassOffer") ? "LayerFarmPassOffer" : "LayerMonthlyQuestOffer";
    if (player.sometimes(70)) return player.hammer(popup + "/close_button");
    std::vector<Item> late; // the month may be over: then all that was shown comes at once
    const PassSteps& month = MonthlyQuest::steps;
    for (int step = 0; step < month.reached() && !MonthlyQuest::MotionLeftTime(); step++)
        late.push_back(month.reward(step, true));
    player.buy(popup + "/buy_button", late);
}

const Habit end{"LayerClaimFarmPass", seasonEnds};
const Habit stand{"LayerFarmPass", farm};
const Habit calendar{"LayerMonthlyQuest", month};
const Habit farmOffer{"LayerFarmPassOffer", offer}, monthOffer{"LayerMonthlyQuestOffer", offer};

} // namespace
