// A frame without its pixels. "blind" is our own share of it, when the card gets nothing. Aim: 10,000
// moving sprites in under 2 ms, update and drawing.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "OwnCard.h"
#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Text.h"

using namespace engine;

namespace {

/// A scene of the game's own pictures.
struct Screen {
    BlindPainter painter;
    std::unique_ptr<OwnCard> card;
    NodePtr scene = create<Node>();

    explicit Screen(bool blind) {
        if (!blind) card = std::make_unique<OwnCard>(false);
        files::setRoot(std::filesystem::current_path() / "build/resources");
        pictures::addSheets("quillmoor_ski_russian.plist");
        Stage::get().replace(scene);
    }
    ~Screen() { Stage::get().clear(); }
    void frame() {
        Stage::get().frame(1 / 60.f);
        if (card)
            card->frame();
        else
            painter.frame(*scene);
    }
};

void movesSprites(benchmark::State& state, bool blind) {
    Screen screen(blind);
    const char* pictures[] = {"cards/front.png", "effects/star.png", "items/joker.png", "ui/slot.png"};
    for (int i = 0; i < state.range(0); i++) {
        const auto sprite = create<Sprite>(pictures[i % 4]);
        const Point from{float(i * 37 % 1280), float(i * 91 % 720)}, to{float(i * 53 % 1280), float(i * 17 % 720)};
        sprite->setPosition(from);
        sprite->run(forever(sequence({moveTo(1 + float(i % 7) / 7, to), moveTo(1, from)})));
        screen.scene->add(sprite);
    }
    screen.frame(); // reads the pictures
    for (auto _ : state) screen.frame();
}
BENCHMARK_CAPTURE(movesSprites, blind, true)->Arg(10000)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(movesSprites, drawn, false)->Arg(10000)->MeasureProcessCPUTime()->Unit(benchmark::kMicrosecond);

/// A land and 500 cards on it, with all their pixels.
void fillsPixels(benchmark::State& state) {
    Screen screen(false);
    screen.card.reset();
    screen.card = std::make_unique<OwnCard>(true);
    for (int i = 0; i <= 500; i++) {
        const auto sprite = create<Sprite>(i ? "cards/front.png" : "advice/passport6.jpg");
        sprite->setPosition(i ? Point{float(i * 37 % 1180) + 50, float(i * 91 % 580) + 70} : Point{640, 360});
        screen.scene->add(sprite);
    }
    screen.frame();
    for (auto _ : state) screen.frame();
}
BENCHMARK(fillsPixels)->MeasureProcessCPUTime()->Unit(benchmark::kMicrosecond);

void drawsTexts(benchmark::State& state, bool blind, bool changing, float outline) {
    Screen screen(blind);
    std::vector<std::shared_ptr<Text>> texts;
    for (int i = 0; i < state.range(0); i++) {
        texts.push_back(create<Text>("12,450", "pinvoke/adviceall_west.ttf", 30.f));
        texts.back()->setOutline(black, outline);
        texts.back()->setPosition(float(i % 10) * 120, float(i / 10 % 12) * 60);
        screen.scene->add(texts.back());
    }
    screen.frame();
    int number = 10000;
    for (auto _ : state) {
        for (auto& text : texts) {
            if (changing) text->setString(std::to_string(++number));
        }
        screen.frame();
    }
}
BENCHMARK_CAPTURE(drawsTexts, blind_resting, true, false, 3)->Arg(2000)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(drawsTexts, blind_changing, true, true, 3)->Arg(2000)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(drawsTexts, plain, false, true, 0)->Arg(2000)->MeasureProcessCPUTime()->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(drawsTexts, outlined, false, true, 3)
    ->Arg(2000)
    ->MeasureProcessCPUTime()
    ->Unit(benchmark::kMicrosecond);

} // namespace
