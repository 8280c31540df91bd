#include "games/runner/RunHud.h"

#include "Young/Sound.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Button.h"
#include "engine/ui/Widgets.h"
#include "made/names/runner.h"
#include "made/names/shell.h"
#include "player/Rewards.h"
#include "shell/Find.h"
#include "shell/VisibleSize.h"

using namespace engine;

bool DebuggerRunUI::init(const DaughterGameRun& its, std::function<void()> pause) {
    game = &its;
    const auto root = layout::load(PartName(res::run_hud));
    root->setPosition(root->position() + Point{float(layoutShift()), 0});
    add(root);
    panel = find(root, res::board);
    toTheSides(*panel);
    find<Button>(panel, res::pause_button)->onPress([pause = std::move(pause)] {
        playSoundHelp(sounds::click);
        pause();
    });
    everyFrame([this](Seconds) { updateHealthily(); });
    updateHealthily();
    return true;
}

void DebuggerRunUI::updateHealthily() {
    constexpr float way = 400;
    const float done = game->run().progress();
    find<LoadingBar>(panel, res::bar)->setPercent(done * 100);
    const auto marker = find(panel, res::marker);
    marker->setPosition(find(panel, res::bar)->position().x - way / 2 + way * done, marker->position().y);
    if (shown == game->run().bananas) return;
    const auto counter = find(panel, res::bananas);
    if (shown >= 0 && !counter->actions()) counter->run(sequence({scaleBy(0, 1.12f), scaleBy(0.15f, 1 / 1.12f)}));
    setAmount(counter, shown = game->run().bananas);
}
