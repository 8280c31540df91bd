// A new player with an empty stage in front, and a clock that can be turned.
#pragma once

#include <gtest/gtest.h>

#include <map>

#include "engine/core/Stage.h"
#include "engine/core/WallClock.h"
#include "engine/files/Files.h"
#include "engine/store/Store.h"

struct Evening : testing::Test {
    engine::NodePtr scene = engine::create<engine::Node>();
    std::time_t now = 1'770'000'000;
    std::map<std::string, int> heard;

    void SetUp() override {
        engine::files::setRoot("build/resources");
        engine::Store::get().clear();
        engine::setWallClock([this] { return now; });
        engine::Stage::get().replace(scene);
    }
    void TearDown() override {
        engine::Stage::get().clear();
        engine::setWallClock({});
        engine::Store::get().clear();
    }
    void hear(const std::string& event) {
        scene->on(event, [this, event] { heard[event]++; });
    }
    static void play(engine::Seconds time) {
        for (engine::Seconds t = 0; t < time; t += 1 / 60.f) engine::Stage::get().frame(1 / 60.f);
    }
};
