// A frame of the card level: our own share of it, when the GPU gets nothing (aim: under 1 ms, whatever moves),
// and all of it, drawn by the processor: what a phone's GPU has to do for every pixel.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "SoftwareGpu.h"
#include "cards/table/LevelRoot.h"
#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/graphics/Pictures.h"

using namespace engine;

namespace {

/// Ten columns of five cards, all free, each with something else on it that moves.
LevelData fullTable() {
    LevelData level;
    level.bottomNum = 30;
    for (int i = 0; i < 50; i++) {
        CardData card;
        card.id = card.i = card.z = i + 1;
        card.num = i % 13;
        card.t = i % 4;
        card.x = float(i % 10) * 100 - 450;
        card.y = float(i / 10) * 70 - 80;
        const auto wears = cardFields[size_t(i) % std::size(cardFields)].value;
        card.*wears = wears == &CardData::l ? 1 : 99;
        level.cards.push_back(card);
    }
    return level;
}

/// Two seconds of play, again and again, `from` so many seconds after the deal begins.
void level(benchmark::State& state, float from) {
    files::setRoot(std::filesystem::current_path() / "build/resources");
    pictures::addSheets("quillmoor_ski_russian.plist");
    BlindPainter painter;
    constexpr Seconds frame = 1 / 60.f;
    constexpr int frames = 120;
    const auto scene = create<LayerLevelRoot>(fullTable(), 100);
    Stage::get().replace(scene);
    int passed = frames;
    for (auto _ : state) {
        if (passed++ == frames) {
            state.PauseTiming();
            scene->table->startLevel();
            for (Seconds time = 0; time < from; time += frame) Stage::get().frame(frame);
            passed = 0;
            state.ResumeTiming();
        }
        Stage::get().frame(frame);
        painter.frame(*scene);
    }
    state.counters["quads"] = painter.count();
    Stage::get().clear();
}

void pixels(benchmark::State& state) {
    files::setRoot(std::filesystem::current_path() / "build/resources");
    pictures::addSheets("quillmoor_ski_russian.plist");
    const auto scene = create<LayerLevelRoot>(fullTable(), 100);
    Stage::get().replace(scene);
    scene->table->startLevel();
    for (int i = 0; i < 360; i++) Stage::get().frame(1 / 60.f);
    SoftwareGpu gpu(true);
    gpu.frame();
    for (auto _ : state) gpu.frame();
    Stage::get().clear();
}
BENCHMARK(pixels)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

BENCHMARK_CAPTURE(level, dealing, 0)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(level, playing, 6)->Unit(benchmark::kMicrosecond);

} // namespace
