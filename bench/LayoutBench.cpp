// Layouts and their timelines. Aims: 50 nodes in under 0.1 ms, a frame of 1,000 resting timelines in under 0.1 ms.
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/layout/Layout.h"

using namespace engine;

namespace {

/// A screen as they are drawn: a board with pictures, buttons and texts, half of them moving.
void draw(int nodes) {
    const auto folder = std::filesystem::temp_directory_path() / "layout_bench";
    std::filesystem::create_directories(folder);
    std::string parts, tracks;
    for (int i = 0; i < nodes; i++) {
        const char* kinds[] = {R"("picture", "picture": "a.png")", R"("button", "size": [90, 40], "picture": "b.png")",
                               R"("text", "words": "12,450", "font": 30)", R"("node")"};
        const std::string name = "part" + std::to_string(i), comma = i ? "," : "";
        parts += comma + R"({"name": ")" + name + R"(", "at": [)" + std::to_string(i * 9) + R"(, 5], "kind": )" +
                 kinds[i % 4] + "}";
        if (i % 2) continue;
        tracks += comma + R"({"node": ")" + name +
                  R"(", "scale": [[0, 0, 0], [10, 1.1, 1.1, "sineOut"], [20, 1, 1, "sineInOut"]],
            "at": [[0, 0, 0], [40, 300, 5, "backOut"]], "opacity": [[0, 0], [20, 255]]})";
    }
    std::ofstream(folder / "screen.csb") << R"({"kind": "node", "children": [)" << parts << R"(], "tracks": [)"
                                         << tracks << "]}";
    files::setRoot(folder);
    layout::forget();
    layout::load("screen.csb");
}

void buildsALayout(benchmark::State& state) {
    draw(50);
    for (auto _ : state) benchmark::DoNotOptimize(layout::load("screen.csb"));
}
BENCHMARK(buildsALayout)->Unit(benchmark::kMicrosecond);

/// A frame with so many copies of a small layout, each with a timeline.
void runsTimelines(benchmark::State& state, bool playing) {
    draw(8);
    const auto scene = create<Node>();
    Stage::get().replace(scene);
    for (int i = 0; i < state.range(0); i++) {
        const auto copy = layout::load("screen.csb");
        const auto timeline = layout::timeline("screen.csb");
        scene->add(copy);
        copy->run(timeline);
        if (playing)
            timeline->play(0, 40, true);
        else
            timeline->hold(20);
    }
    for (auto _ : state) Stage::get().frame(1 / 60.f);
    Stage::get().clear();
}
BENCHMARK_CAPTURE(runsTimelines, resting, false)->Arg(1000)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(runsTimelines, playing, true)->Arg(300)->Unit(benchmark::kMicrosecond);

} // namespace
