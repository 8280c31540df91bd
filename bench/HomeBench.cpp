// The home screen with all that stands on it. Aims: under 30 ms of our own time to come home, and a frame of a
// millisecond when nothing happens there; under half of one for the merge board over it, with things on all its cells.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Pictures.h"
#include "engine/store/Store.h"
#include "engine/ui/Touch.h"
#include "home/HomeScene.h"
#include "merge/rules/Album.h"
#include "merge/rules/MergeBoard.h"
#include "merge/screens/MergeBoardLayer.h"
#include "merge/screens/MergeScreen.h"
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

/// The merge board with things on all its cells; half of them can give others, so that they glow. All rooms around it
/// are open.
struct Board : Home {
    std::shared_ptr<MergeEventLayer> layer;

    Board() {
        for (const char* lesson : {"merge_guide", "merge_order_guide", "merge_build_guide"})
            Store::get().set(lesson, 9);
        enter();
        for (int type = 1; type < merge::kinds; type++)
            for (int level = 1; level <= merge::topLevel(type); level++) merge::album::discover({type, level});
        for (int cell = 0; cell < merge::cells; cell++)
            merge::lay(
                merge::Thing::fresh(cell % 2 ? MergeItemData{merge::coinPig, 2} : MergeItemData{merge::tasty, 3}));
        layer = engine::create<MergeEventLayer>();
        Stage::get().scene()->add(layer);
        for (int i = 0; i < 120; i++) step();
    }
    void step() {
        Stage::get().frame(1 / 60.f);
        painter.frame(*layer);
    }
};

void merges(benchmark::State& state) {
    Board board;
    for (auto _ : state) board.step();
    state.counters["quads"] = board.painter.count();
}
BENCHMARK(merges)->Unit(benchmark::kMicrosecond);

/// A finger moves a thing about, and drops it on another one in every fourth frame.
void mergesByHand(benchmark::State& state) {
    Board board;
    const engine::Point from = MergeBoardLayer::instance->cell(20)->worldPosition(),
                        to = MergeBoardLayer::instance->cell(31)->worldPosition();
    int step = 0;
    for (auto _ : state) {
        auto& touches = engine::Touches::get();
        const int now = step++ % 4;
        if (now == 0) touches.press(0, from);
        if (now == 1 || now == 2) touches.drag(0, now == 1 ? (from + to) * 0.5f : to);
        if (now == 3) touches.release(0, to);
        board.step();
    }
}
BENCHMARK(mergesByHand)->Unit(benchmark::kMicrosecond);

} // namespace
