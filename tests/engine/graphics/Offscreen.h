// A GPU to draw on without a window, and the pictures of a test, made on the spot.
#pragma once

#include <SDL.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <array>
#include <filesystem>
#include <fstream>
#include <functional>

#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/gl/GlPainter.h"

namespace engine {

using Rgba = std::array<int, 4>;

/// A folder that the game reads its files from, gone after the test; what the game logs meanwhile.
struct OwnFiles : testing::Test {
    OwnFiles() {
        folder = std::filesystem::temp_directory_path() / ("graphics" + std::to_string(::getpid()));
        std::filesystem::create_directories(folder);
        files::setRoot(folder);
        setLogListener([this](const std::string& line) { logged += line + "\n"; });
    }
    ~OwnFiles() override {
        Stage::get().clear();
        pictures::forget();
        setLogListener({});
        std::filesystem::remove_all(folder);
    }
    void write(const std::string& name, std::string_view content) const {
        std::filesystem::create_directories((folder / name).parent_path());
        std::ofstream(folder / name, std::ios::binary) << content;
    }
    /// A picture whose pixels are given by their place, from the top left.
    void draw(const std::string& name, int width, int height, const std::function<Rgba(int x, int y)>& colour) const {
        Pixels pixels(width, height);
        for (int y = 0; y < height; y++) {
            for (int x = 0; x < width; x++) std::ranges::copy(colour(x, y), pixels.at(x, y));
        }
        std::filesystem::create_directories((folder / name).parent_path());
        ASSERT_TRUE(pixels.savePng(folder / name));
    }
    std::filesystem::path folder;
    std::string logged;
};

/// One for all tests, and never closed: it takes long to open, and what a closed driver leaves behind counts as a leak.
struct OffscreenGpu {
    static constexpr int width = 1280, height = 720;
    SDL_Window* window;
    SDL_GLContext context;

    static OffscreenGpu& get() {
        static OffscreenGpu one;
        return one;
    }
    OffscreenGpu() {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        EXPECT_EQ(SDL_Init(SDL_INIT_VIDEO), 0) << SDL_GetError();
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        window = SDL_CreateWindow("", 0, 0, width, height, SDL_WINDOW_OPENGL);
        context = SDL_GL_CreateContext(window);
        EXPECT_TRUE(context) << SDL_GetError();
    }
};

struct Offscreen : OwnFiles {
    static constexpr int width = OffscreenGpu::width, height = OffscreenGpu::height;

    Offscreen() { Stage::get().replace(scene); }
    ~Offscreen() override { Stage::get().clear(); }

    /// Draws the scene; keeps the picture where KEEP_PICTURES names a folder.
    void paint() {
        painter->frame(width, height);
        shown = painter->read();
        if (const char* keep = std::getenv("KEEP_PICTURES")) {
            const auto* test = testing::UnitTest::GetInstance()->current_test_info();
            shown.savePng(std::string(keep) + "/" + test->name() + std::to_string(++painted) + ".png");
        }
    }
    /// The colour at a design point, y up.
    Rgba at(int x, int y) const {
        const uint8_t* p = shown.at(x, height - 1 - y);
        return {p[0], p[1], p[2], p[3]};
    }
    OffscreenGpu& gpu = OffscreenGpu::get();
    std::unique_ptr<GlPainter> painter = std::make_unique<GlPainter>();
    NodePtr scene = create<Node>();
    Pixels shown;
    int painted = 0;
};

/// Each channel is off by `by` at most.
MATCHER_P2(IsNear, colour, by, "") {
    for (size_t i = 0; i < 4; i++) {
        if (std::abs(arg[i] - colour[i]) > by) return false;
    }
    return true;
}

} // namespace engine
