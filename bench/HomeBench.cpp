// The home screen with all that stands on it. Aims: under 30 ms of our own time to come home, and a frame of a
// millisecond when nothing happens there.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Pictures.h"
#include "engine/store/Store.h"
#include "home/SceneHome.h"
#include "shell/Feature.h"
#include "shell/TextTable.h"

using namespace engine;

namespace {

/// A player of level 60 with half a farm, while every event runs that there is.
struct Home {
    BlindPainter painter;

    Home() {
        files::setRoot(std::filesystem::current_path() / "build/resources");
        pictures::addSheets("quillmoor_ski_russian.plist");
        initLanguageTexts();
        Store::get().set("card_level", 60);
        Store::get().set("farm_layer_config", std::string("2*0*0*12"));
        for (const Feature* feature : features::all())
            if (feature->run.type != EActivitiesType::none) ActivitiesManager::begin(feature->run);
    }
    ~Home() { Stage::get().clear(); }
    void enter() {
        Stage::get().clear();
        Stage::get().replace(SceneHome::createScene());
        frame();
    }
    void frame() {
        Stage::get().frame(1 / 60.f);
        painter.frame(*Stage::get().scene());
    }
};

void comesHome(benchmark::State& state) {
    Home home;
    for (auto _ : state) home.enter();
}
BENCHMARK(comesHome)->Unit(benchmark::kMillisecond);

void isAtHome(benchmark::State& state) {
    Home home;
    home.enter();
    int calls = 0;
    for (auto _ : state) {
        home.frame();
        calls = std::max(calls, home.painter.counts().drawCalls);
    }
    state.counters["draw_calls"] = calls;
}
BENCHMARK(isAtHome)->Unit(benchmark::kMicrosecond);

} // namespace
