#include "merge/screens/MergePassScreen.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/ui/ScrollView.h"
#include "events/HelpPage.h"
#include "events/RewardShow.h"
#include "made/names/events.h"
#include "made/names/merge.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/merge.h"
#include "merge/Merge.h"
#include "merge/rules/MergeConfig.h"
#include "merge/rules/MergePass.h"
#include "player/Rewards.h"
#include "shell/Purchases.h"
#include "shell/Texts.h"
#include "shell/VisibleSize.h"

using namespace engine;
using namespace merge;
using pass::Line;

namespace {

constexpr HelpPage help{res::merge_pass_help, {txt::merge::pass_build, txt::merge::pass_points, txt::merge::pass_vip}};

} // namespace

void LayerMergePass::open(Node& over) {
    openPopup<LayerMergePass>(over, 0, "LayerMergeMissBoss");
}

bool LayerMergePass::init() {
    constexpr float seen = 3; // tiers, before the one that is reached
    if (!MergeRoom::init(res::merge_pass, txt::merge::rewards)) return false;
    const auto scroll = find<ScrollView>(panel, res::scroll);
    scroll->setSize({float(designWidth), scroll->size().height});
    label(res::action_button, txt::merge::collect);
    label(res::vip_button, txt::merge::get_vip);
    onPress(res::action_button, sounds::confirm, [this] { collect(); });
    onPress(res::vip_button, [this] { openPopup<StairwayMergeSecretBossBuy>(*parent(), 0, "LayerMergeMissBossBuy"); });
    onPress(res::help_button, [this] { openHelp(*parent(), help); });
    updateHealthily();
    on(pass::changed, [this] { updateHealthily(); });
    everySecond([this] { setTimeLeft(find(panel, res::countdown), MergeConfig::secondsLeft()); });
    scroll->scrollToPercent(std::max(0.f, (float(pass::reached()) - seen) / pass::tiers * 100), 0, 0.6f);
    return true;
}

void LayerMergePass::updateHealthily() {
    const auto row = find<ScrollView>(panel, res::scroll)->inner();
    const int reached = pass::reached();
    for (int i = 0; i < pass::tiers; i++) {
        const auto tier = find(row, format("tier%d", i));
        setAmount(find(tier, res::badge), pass::dropsFor(i));
        for (const auto& [line, half, tick] :
             {std::tuple{Line::vip, res::vip_half, "vip_tick"}, {Line::free, res::free_half, "free_tick"}}) {
            const Item reward = pass::reward(line, i);
            find(tier, half)->setVisible(reward.count);
            if (reward.count) setReward(find(tier, half), reward);
            find(tier, half)->setOpacity(i < reached ? 255 : 170);
            find(tier, tick)->setVisible(reward.count && pass::isTaken(line, i));
        }
        find(tier, res::vip_lock)->setVisible(!pass::isVip());
    }
    setAmount(find(panel, res::held), pass::drops());
    button(res::action_button)->setUsable(pass::waiting());
    button(res::vip_button)->setVisible(!pass::isVip());
}

void LayerMergePass::collect() {
    const auto won = pass::take();
    if (!won.empty()) showRewardList(*parent(), won, {.z = 3});
}

bool StairwayMergeSecretBossBuy::init() {
    if (!Popup::init(res::merge_vip)) return false;
    title(txt::merge::vip_pass);
    setTextFloor(text(res::message), txt::merge::vip_help, 2);
    std::vector<Item> waiting;
    for (int i = 0; i < std::max(pass::reached(), 1); i++) addTo(waiting, pass::reward(Line::vip, i));
    fitRewards(find(panel, res::holder), waiting, {560, 120});
    const int vip = mergeBoard.sales[2].products[0].number;
    setPrice(button(res::buy_button), vip);
    onPress(res::buy_button, sounds::confirm, [vip] { order({vip}); });
    on(pass::changed, [this] {
        if (pass::isVip()) close();
    });
    return true;
}
