// The farm behind the hub. Aims: our own share of a frame under 2 ms with everything built and ripe, and under 60
// ms to enter it.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "Young/Settings.h"
#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Pictures.h"
#include "engine/graphics/Texture.h"
#include "engine/store/Store.h"
#include "farm/map/FarmLand.h"

using namespace engine;

namespace {

/// A chapter that is complete but for its last place.
struct FullFarm {
    BlindPainter painter;
    NodePtr scene = create<Node>();
    std::shared_ptr<FarmPointerPossible> map;

    explicit FullFarm(int chapter) {
        files::setRoot(std::filesystem::current_path() / "build/resources");
        pictures::addSheets("quillmoor_ski_russian.plist");
        std::string built = "2*0*0";
        for (int c = 0; c < farm::chapterCount; c++) {
            built += "*" + std::to_string(c > chapter ? 0 : farm::chapters[c].size() - (c == chapter));
        }
        Store::get().set("farm_layer_config", built);
        Stage::get().replace(scene);
    }
    ~FullFarm() { Stage::get().clear(); }
    void enter() {
        scene->removeChildren();
        map = create<FarmPointerPossible>();
        scene->add(map);
    }
    void frame() {
        Stage::get().frame(1 / 60.f);
        painter.frame(*scene);
    }
};

void measure(benchmark::State& state, FullFarm& farm) {
    for (auto _ : state) farm.frame();
    state.counters["quads"] = farm.painter.count();
}

void farmFrame(benchmark::State& state) {
    FullFarm farm(int(state.range(0)));
    farm.enter();
    farm.map->setMapAfricaInventionIndex(farm::chapters[state.range(0)].fields[1]);
    measure(state, farm);
}
BENCHMARK(farmFrame)->DenseRange(0, 4)->Unit(benchmark::kMicrosecond);

/// As much of a land as the screen can show: both fields of chapter 2 have 318 plants.
void farmAtALook(benchmark::State& state) {
    FullFarm farm(int(state.range(0)));
    farm.enter();
    farm.map->updateMapConfiguration();
    measure(state, farm);
}
BENCHMARK(farmAtALook)->DenseRange(0, 4)->Unit(benchmark::kMicrosecond);

void entersTheFarm(benchmark::State& state) {
    FullFarm farm(int(state.range(0)));
    for (auto _ : state) {
        farm.enter();
        farm.frame();
    }
}
BENCHMARK(entersTheFarm)->DenseRange(0, 4)->Unit(benchmark::kMillisecond);

void reads(benchmark::State& state, const std::vector<const char*>& pictures) {
    files::setRoot(std::filesystem::current_path() / "build/resources");
    for (auto _ : state) {
        for (const std::string name : pictures)
            benchmark::DoNotOptimize(Pixels::read("pictures/farm/" + name + ".png.webp"));
    }
}
BENCHMARK_CAPTURE(reads, aLand, {"meadow_2"})->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(reads, places,
                  {"meadow/oak", "meadow/bakehouse", "meadow/chick", "meadow/cow_shed", "meadow/sails", "meadow/swing"})
    ->Unit(benchmark::kMillisecond);

} // namespace
