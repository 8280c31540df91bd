// The home screen with all that stands on it. Aims: under 30 ms of our own time to come home, and a frame of a
// millisecond when nothing happens there; under half of one for the merge board over it, with things on all its cells.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Pictures.h"
#include "engine/store/Store.h"
#include "home/SceneHome.h"
#include "merge/rules/MergeBoard.h"
#include "merge/screens/MergeEventLayer.h"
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
    for (auto _ : state) home.frame();
}
BENCHMARK(isAtHome)->Unit(benchmark::kMicrosecond);

/// Half of the things can give others, so that they glow.
void merges(benchmark::State& state) {
    Home home;
    Store::get().set("merge_guide", 3);
    home.enter();
    for (int cell = 0; cell < merge::cells; cell++)
        merge::lay(merge::Thing::fresh(cell % 2 ? MergeItemData{merge::coinPig, 2} : MergeItemData{merge::tasty, 3}));
    const auto board = engine::create<MergeEventLayer>();
    Stage::get().scene()->add(board);
    for (int i = 0; i < 120; i++) home.frame();
    for (auto _ : state) {
        Stage::get().frame(1 / 60.f);
        home.painter.frame(*board);
    }
    state.counters["quads"] = home.painter.count();
}
BENCHMARK(merges)->Unit(benchmark::kMicrosecond);

} // namespace
