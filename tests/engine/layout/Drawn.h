// Layout files for one test.
#pragma once

#include <gtest/gtest.h>

#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/core/Log.h"
#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/layout/Layout.h"

struct Drawn : testing::Test {
    std::filesystem::path folder = testing::TempDir() + "layouts" + std::to_string(getpid());
    std::vector<std::string> logged;

    void SetUp() override {
        std::filesystem::create_directories(folder);
        engine::files::setRoot(folder);
        engine::layout::forget();
        engine::setLogListener([this](const std::string& line) { logged.push_back(line); });
        engine::Stage::get().replace(engine::create<engine::Node>());
    }
    void TearDown() override {
        engine::Stage::get().clear();
        engine::setLogListener({});
        engine::layout::forget();
        std::filesystem::remove_all(folder);
    }
    void write(const std::string& name, const std::string& text) { std::ofstream(folder / name) << text; }
    /// Runs the game for so many frames.
    static void play(int frames) {
        while (frames-- > 0) engine::Stage::get().frame(1 / 60.f);
    }
};
