// A frame of a run, somebody leading the panda through the last level. Aim: our own share under 1 ms, in the longest
// frame, too, when much comes into sight.
#include <benchmark/benchmark.h>

#include <ctime>
#include <filesystem>

#include "Young/Settings.h"
#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Pictures.h"
#include "engine/store/Store.h"
#include "games/runner/RunLayer.h"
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

/// Of this thread: others' work on the machine doesn't count.
double processorTime() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

void runs(benchmark::State& state) {
    LastLevel level;
    double longest = 0;
    for (auto _ : state) {
        level.lead();
        const double began = processorTime();
        Stage::get().frame(1 / 60.f);
        level.painter.frame(*level.scene);
        const double took = processorTime() - began;
        state.SetIterationTime(took);
        longest = std::max(longest, took * 1e6);
    }
    state.counters["longest_us"] = longest;
    state.counters["quads"] = level.painter.count();
}
BENCHMARK(runs)->UseManualTime()->Iterations(3900)->Unit(benchmark::kMicrosecond);

} // namespace
