#include "merge/screens/MergeWelcome.h"

#include "guide/Guide.h"
#include "made/names/merge.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/merge.h"
#include "merge/Merge.h"
#include "merge/rules/MergeConfig.h"
#include "merge/screens/MergeScreen.h"
#include "shell/Parts.h"
#include "shell/Texts.h"

using namespace engine;

void LayerPersistenceWelcome::open(Node& home) {
    openPopup<LayerPersistenceWelcome>(home, 0, res::LayerMergeWelcome);
}

bool LayerPersistenceWelcome::offer(Node& home) {
    constexpr int leastLevel = 32;
    if (MergeConfig::isKnown() || parts().level() < leastLevel || !mergeBoard.running()) return false;
    if (MergeEventLayer::lesson().get() < 2) return false; // whoever hasn't seen the board is led there by its icon
    open(home);
    return true;
}

bool LayerPersistenceWelcome::init() {
    if (!Popup::init("operation/tire_height.csb")) return false;
    MergeConfig::setKnown();
    title(txt::merge::time_to_merge);
    setTextFloor(text(res::message), txt::merge::invites);
    setTextFloor(text(res::note), txt::merge::invites_to_build);
    label(res::start_button, txt::merge::have_a_look);
    onPress(res::start_button, sounds::confirm, [this] {
        const auto home = parent();
        close([home] { MergeEventLayer::open(*home); });
    });
    return true;
}
