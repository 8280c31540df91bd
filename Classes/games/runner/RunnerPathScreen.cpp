#include "games/runner/RunnerPathScreen.h"

#include "games/runner/RunScene.h"
#include "games/runner/Runner.h"
#include "made/names/parts.h"
#include "made/names/runner.h"
#include "made/texts/general.h"
#include "made/texts/path.h"
#include "made/texts/runner.h"
#include "shell/Texts.h"

namespace {

constexpr PathLayer::Look meadows{
    .layout = res::run_path,
    .help = {res::run_help, {txt::path_tickets, txt::run_help_run, txt::run_help_chests}},
    .openBoard = SceneCareRun::open,
};

} // namespace

void LayerCilGameAncient::open(engine::Node& home) {
    openPopup<LayerCilGameAncient>(home, 0, res::LayerMonkeyRun);
}

bool LayerCilGameAncient::init() {
    if (!PathLayer::init(run::way, meadows)) return false;
    run::OdrShowed(); // who has just been here needn't be led here after the next level
    label(res::start_button, txt::run_play);
    setTextFloor(text(res::way_hint), txt::run_no_tickets, 2);
    return true;
}
