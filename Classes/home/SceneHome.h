// Home, between two levels: the next one is always in reach.
#pragma once

#include "engine/core/Node.h"
#include "shell/HomeVisit.h"

class SceneHome : public engine::Node, public HomeVisit {
public:
    static engine::NodePtr createScene() { return engine::create<SceneHome>(); }
    bool init() override;

    /// The popup before a level.
    void showPlayHoneyLayer();
};
