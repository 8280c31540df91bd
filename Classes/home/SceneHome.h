// Home, between two levels: the next one is always in reach.
#pragma once

#include "shell/HomeVisit.h"
#include "shop/SceneBase.h"

class SceneHome : public SceneBase, public HomeVisit {
public:
    static engine::NodePtr createScene() { return engine::create<SceneHome>(); }
    bool init() override;

    /// The popup before a level.
    void showPlayHoneyLayer();
};
