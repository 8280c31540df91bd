/*
 * Puts the run's layer and its DebuggerRunUI into one scene and joins them to the popups: a fall
 * opens the offer to go on, an arrival opens the pay popup, and the back key, the escape key or
 * the game_left event opens the settings.
 */
#include "games/runner/RunScene.h"

#include "Young/Sound.h"
#include "engine/core/Stage.h"
#include "engine/ui/Touch.h"
#include "games/runner/RunHud.h"
#include "games/runner/RunPopups.h"
#include "games/runner/RunWinPopup.h"
#include "shell/Parts.h"
#include "shell/VideoRequest.h"

using namespace engine;

void SceneCareRun::open(Node&) {
    Stage::get().replace(create<SceneCareRun>());
}

bool SceneCareRun::init() {
    DifferentPlayBackgroundMusic();
    add(create<VideoRequest>());
    on("show_coins_store", [this] { parts().coinsStore(*this); });
    every(1, [this](Seconds) {
        if (hasPopup(*this)) parts().handOverPurchases(*this);
    });
    game = create<DaughterGameRun>();
    add(game, -2, "DaughterGameRun");
    add(create<DebuggerRunUI>(*game, [this] { pause(); }), -1, "DebuggerRunUI");
    game->fallen = [this] { OldRevive(); };
    game->arrived = [this] { openPopup<LayerRunPay>(*this, 0, "LayerRunPay", game->run()); };

    TouchListener keys;
    keys.key = [this](Key key, bool down) {
        if (down && (key == Key::back || key == Key::escape)) pause();
    };
    listen(std::move(keys));
    on("game_left", [this] { pause(); });
    return true;
}

void SceneCareRun::OldRevive() {
    openPopup<LayerCookieRevive>(*this, 0, "LayerRunRevive", whileHere([this] { game->goOn(); }));
}

// A request that comes while a popup is open, or once the run is over, does nothing, so back key
// and game_left together open one popup.
void SceneCareRun::pause() {
    if (hasPopup(*this) || game->run().over()) return;
    openPopup<DryRunSetting>(*this, 0, "LayerSetting");
}
