#include "games/runner/Runner.h"

#include "../Hands.h"
#include "../Screen.h"
#include "Way.h"
#include "engine/core/Stage.h"
#include "games/runner/RunLayer.h"
#include "games/runner/model/RunPlayer.h"

namespace {

const Run& running() {
    return dynamic_cast<const DaughterGameRun&>(screen::find("DaughterGameRun")).run();
}

/// With the finger, and until something else is in front.
void runOn(Evening& player) {
    constexpr engine::Point thumb{300, 300};
    constexpr float down = -120;
    if (player.mood != player.plays || player.sometimes(5)) return player.hammer("DebuggerRunUI/pause_button");
    RunPlayer mind({.slip = 0.08f}, unsigned(player.below(1000)));
    const engine::Node* scene = engine::Stage::get().scene();
    bool held = false, hopes = false;
    const auto lift = [&] {
        if (std::exchange(held, false)) player.hands.release(thumb);
    };
    while (engine::Stage::get().scene() == scene && !running().over()) {
        if (!std::exchange(hopes, running().atGoal()) && running().atGoal()) way::hopeForChest(player, run::way);
        const auto act = mind.next(running());
        if (act == RunPlayer::press || (act == RunPlayer::swipe && !held)) {
            held = true;
            player.hands.press(thumb);
        }
        if (act == RunPlayer::swipe) player.hands.drag(thumb + engine::Point{0, down});
        if (act == RunPlayer::release || act == RunPlayer::swipe) lift();
        if (act == RunPlayer::nothing) player.hands.frame();
    }
    lift();
    player.hands.wait(1);
}

void fallen(Evening& player) {
    if (!player.considers("LayerRunRevive/coin_button")) return;
    if (player.sometimes(30)) return player.hammer("LayerRunRevive/quit_button");
    if (run::bananas() >= run::tryInBananas) return player.hammer("LayerRunRevive/banana_button");
    if (player.books.owned()[item::coins] >= run::tryInCoins)
        player.books.expect("another try", {{item::coins, -run::tryInCoins}});
    player.hammer("LayerRunRevive/coin_button"); // or to the shop
}

void leave(Evening& player) {
    player.hammer(player.sometimes(60) ? "LayerRunQuitLevel/quit_button" : "LayerRunQuitLevel/stay_button");
}

void collect(Evening& player) {
    player.hands.wait(1);
    if (player.sometimes(40) && screen::seen("LayerRunPay/video_button") &&
        screen::enabled("LayerRunPay/video_button")) {
        player.hammer("LayerRunPay/video_button");
        player.watchVideo();
    } else {
        player.hammer("LayerRunPay/action_button");
    }
    player.hands.wait(2);
}

const Habit meadows{"LayerMonkeyRun", [](Evening& player) { way::walk(player, "LayerMonkeyRun"); }};
const Habit atRun{"DaughterGameRun", runOn};
const Habit another{"LayerRunRevive", fallen};
const Habit away{"LayerRunQuitLevel", leave};
const Habit won{"LayerRunPay", collect};
const EndHabit finish{{.event = FeatureId::runner, .comes = {"run 2", "wait 1", "leads", "wait 60"}}};

} // namespace
