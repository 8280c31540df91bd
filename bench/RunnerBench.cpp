// A frame of a run, somebody leading the panda through the last level. Aims: our own share under 1 ms on average and in
// the longest frame, also where much comes into sight, and 12 draw calls.
#include <benchmark/benchmark.h>

#include <chrono>
#include <filesystem>

#include "Young/Settings.h"
#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Pictures.h"
#include "engine/store/Store.h"
#include "games/runner/DaughterGameRun.h"
#include "games/runner/model/RunPlayer.h"

using namespace engine;

namespace {

struct LastLevel {
    BlindPainter painter;
    NodePtr scene;
    std::shared_ptr<DaughterGameRun> game;
    std::unique_ptr<RunPlayer> player;

    LastLevel() {
        files::setRoot(std::filesystem::current_path() / "build/resources");
        pictures::addSheets("quillmoor_ski_russian.plist");
        Store::get().set("monkey_level", 8);
        Store::get().set("monkey_restart_times", 5);
        begin();
    }
    ~LastLevel() { Stage::get().clear(); }
    void begin() {
        Stage::get().clear();
        scene = create<Node>();
        game = create<DaughterGameRun>();
        game->fallen = game->arrived = [] {};
        scene->add(game);
        Stage::get().replace(scene);
        player = std::make_unique<RunPlayer>(RunPlayer::Habits{}, 1);
    }
    void lead() {
        if (game->run().over()) begin();
        constexpr int finger = 1;
        const auto act = player->next(game->run());
        if (act == RunPlayer::press || act == RunPlayer::swipe) game->press(finger);
        if (act == RunPlayer::swipe) game->drag(finger, {0, -100});
        if (act == RunPlayer::release || act == RunPlayer::swipe) game->release(finger);
    }
};

void runs(benchmark::State& state) {
    LastLevel level;
    int calls = 0;
    double longest = 0;
    for (auto _ : state) {
        level.lead();
        const auto began = std::chrono::steady_clock::now();
        Stage::get().frame(1 / 60.f);
        level.painter.frame(*level.scene);
        const double took = std::chrono::duration<double>(std::chrono::steady_clock::now() - began).count();
        state.SetIterationTime(took);
        longest = std::max(longest, took * 1000);
        calls = std::max(calls, level.painter.counts().drawCalls);
    }
    state.counters["draw_calls"] = calls;
    state.counters["longest_ms"] = longest;
}
BENCHMARK(runs)->UseManualTime()->Iterations(3900)->Unit(benchmark::kMicrosecond);

} // namespace
