// The scenes that SFML and LÖVE draw as well: see compare.
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <functional>

#include "../SoftwareGpu.h"
#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Text.h"

using namespace engine;

int main(int, char** words) {
    const std::string what = words[1];
    const int frames = std::atoi(words[2]);
    const bool crowd = what == "crowd";
    const SoftwareGpu gpu(crowd || what == "pixels");
    SDL_GL_SetSwapInterval(0);
    files::setRoot(std::filesystem::current_path() / "build/resources");
    pictures::addSheets("quillmoor_ski_russian.plist");
    const auto scene = create<Node>();
    Stage::get().replace(scene);
    std::function<void()> change = [] {};

    if (what == "pixels") {
        for (int i = 0; i <= 500; i++) {
            const auto sprite = create<Sprite>(i ? "cards/front.png" : "advice/passport6.jpg");
            sprite->setPosition(i ? Point{float(i * 37 % 1180) + 50, float(i * 91 % 580) + 70} : Point{640, 360});
            scene->add(sprite);
        }
    } else if (crowd || what == "sprites") {
        const char* pictures[] = {"cards/front.png", "items/joker.png", "effects/star.png", "ui/slot.png"};
        for (int i = 0; i < 10000; i++) {
            const auto sprite = create<Sprite>(crowd ? pictures[i % 4] : "effects/star.png");
            const Point from{float(i * 37 % 1280), float(i * 91 % 720)}, to{float(i * 53 % 1280), float(i * 17 % 720)};
            sprite->setPosition(from);
            sprite->run(forever(sequence({moveTo(1 + float(i % 7) / 7, to), moveTo(1, from)})));
            scene->add(sprite);
        }
    } else {
        std::vector<std::shared_ptr<Text>> texts;
        for (int i = 0; i < 2000; i++) {
            texts.push_back(create<Text>("12,450", "pinvoke/adviceall_west.ttf", 30.f));
            texts.back()->setOutline(black, what == "outlined" ? 3 : 0);
            texts.back()->setPosition(float(i % 10) * 120, float(i / 10 % 12) * 60);
            scene->add(texts.back());
        }
        change = [texts, number = 10000]() mutable {
            for (const auto& text : texts) text->setString(std::to_string(++number));
        };
    }

    clock_t begun = 0;
    for (int i = -5; i < frames; i++) {
        if (i == 0) begun = clock();
        change();
        Stage::get().frame(1 / 60.f);
        gpu.painter->frame(gpu.width, gpu.height);
        SDL_GL_SwapWindow(gpu.window);
    }
    std::printf("%.0f\n", double(clock() - begun) * 1e6 / CLOCKS_PER_SEC / frames);
    Stage::get().clear();
}
