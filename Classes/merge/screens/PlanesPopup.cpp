#include "merge/screens/PlanesPopup.h"

#include "engine/core/Log.h"
#include "made/names/events.h"
#include "made/names/merge.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/merge.h"
#include "merge/rules/Planes.h"
#include "player/Rewards.h"
#include "shell/Texts.h"

using namespace engine;
using namespace merge;

namespace {
constexpr int stops = 5; // seen at once
} // namespace

bool LayerMonkeyPlaneBoy::init() {
    if (!Popup::init(res::merge_planes)) return false;
    title(txt::merge::rewards);
    setTextFloor(text(res::message), txt::merge::planes_help);
    label(res::action_button, txt::merge::take);
    onPress(res::action_button, sounds::confirm, [this] { take(); });
    on(planes::changed, [this] { updateHealthily(); });
    updateHealthily();
    return true;
}

/// The next ones come along.
void LayerMonkeyPlaneBoy::take() {
    constexpr Seconds slides = 0.35f;
    const Item won = planes::takeReward();
    if (!won.count) return setTextFloor(text(res::message), txt::merge::more_planes);
    flyToPurse(*this, find(panel, "stop0"), won);
    const Point apart = find(panel, "stop1")->position() - find(panel, "stop0")->position();
    for (int i = 0; i < stops; i++) {
        const auto stop = find(panel, format("stop%d", i));
        if (stop->actions()) continue;
        stop->setPosition(stop->position() + apart);
        stop->run(ease(Ease::backOut, moveBy(slides, apart * -1.f)));
    }
}

void LayerMonkeyPlaneBoy::updateHealthily() {
    for (int i = 0; i < stops; i++) {
        const planes::Stop stop = planes::stop(planes::nextStop() + i);
        setReward(find(panel, format("stop%d", i), res::prize), stop.reward);
        setAmount(find(panel, format("stop%d", i), res::badge), stop.planes);
    }
    setAmount(find(panel, res::held), planes::count());
    button(res::action_button)->setBright(planes::canTakeReward());
}
