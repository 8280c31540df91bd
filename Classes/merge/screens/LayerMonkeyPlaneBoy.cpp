#include "merge/screens/LayerMonkeyPlaneBoy.h"

#include "engine/core/Log.h"
#include "made/names/events.h"
#include "made/names/merge.h"
#include "made/names/offers.h"
#include "made/names/shell.h"
#include "made/texts/features/merge.h"
#include "merge/rules/BuildMap.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;
using namespace merge;

bool LayerMonkeyPlaneBoy::init() {
    if (!Popup::init(res::merge_planes)) return false;
    title(txt::merge::rewards);
    setTextFloor(text(res::message), txt::merge::planes_help);
    label(res::action_button, txt::merge::take);
    onPress(res::close_button, [this] { close(); });
    onPress(
        res::action_button,
        [this] {
            const Item won = map::takeReward();
            if (won.count) flyToPurse(*this, find(panel, "stop0"), won);
        },
        sounds::confirm);
    on(map::planesChanged, [this] { updateHealthily(); });
    updateHealthily();
    return true;
}

void LayerMonkeyPlaneBoy::updateHealthily() {
    constexpr int stops = 5;
    for (int i = 0; i < stops; i++) {
        const map::Stop stop = map::stop(map::nextStop() + i);
        setReward(find(panel, format("stop%d", i), res::prize), stop.reward);
        setAmount(find(panel, format("stop%d", i), res::badge), stop.planes);
    }
    setAmount(find(panel, res::held), map::planes());
    button(res::action_button)->setUsable(map::canTakeReward());
}
