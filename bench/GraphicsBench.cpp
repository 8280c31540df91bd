// Our own share of a frame: the card gets nothing. Aim: 10,000 moving sprites in under 2 ms, update and drawing.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Text.h"

using namespace engine;

namespace {

/// A scene of the game's own pictures.
struct Screen {
    BlindPainter painter;
    NodePtr scene = create<Node>();

    Screen() {
        files::setRoot(std::filesystem::current_path() / "build/resources");
        pictures::addSheets("quillmoor_ski_russian.plist");
        Stage::get().replace(scene);
    }
    ~Screen() { Stage::get().clear(); }
    void frame() {
        Stage::get().frame(1 / 60.f);
        painter.frame(*scene);
    }
};

void movesSprites(benchmark::State& state) {
    Screen screen;
    const char* pictures[] = {"cards/front.png", "effects/star.png", "items/joker.png", "ui/slot.png"};
    for (int i = 0; i < state.range(0); i++) {
        const auto sprite = create<Sprite>(pictures[i % 4]);
        const Point from{float(i * 37 % 1280), float(i * 91 % 720)}, to{float(i * 53 % 1280), float(i * 17 % 720)};
        sprite->setPosition(from);
        sprite->run(forever(sequence({moveTo(1 + float(i % 7) / 7, to), moveTo(1, from)})));
        screen.scene->add(sprite);
    }
    for (auto _ : state) screen.frame();
    state.counters["quads"] = screen.painter.counts().quads;
}
BENCHMARK(movesSprites)->Arg(10000)->Unit(benchmark::kMicrosecond);

void drawsTexts(benchmark::State& state, bool changing) {
    Screen screen;
    std::vector<std::shared_ptr<Text>> texts;
    for (int i = 0; i < state.range(0); i++) {
        texts.push_back(create<Text>("12,450", "pinvoke/adviceall_west.ttf", 30.f));
        texts.back()->setOutline(black, 3);
        texts.back()->setPosition(float(i % 10) * 120, float(i / 10) * 60);
        screen.scene->add(texts.back());
    }
    int number = 10000;
    for (auto _ : state) {
        for (auto& text : texts) {
            if (changing) text->setString(std::to_string(++number));
        }
        screen.frame();
    }
}
BENCHMARK_CAPTURE(drawsTexts, resting, false)->Arg(100)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(drawsTexts, changing, true)->Arg(100)->Unit(benchmark::kMicrosecond);

} // namespace
