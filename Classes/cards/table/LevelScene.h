// The scene in which one card level is played: the one that the player has reached.
#pragma once

#include "cards/table/LevelRoot.h"

class SceneLevel : public engine::Node {
public:
    static engine::NodePtr createScene() { return engine::create<SceneLevel>(); }
    bool init() override;

private:
    void openStore();
    void addCardsForVideo();
    void showLoudly();
    bool lost = false;                    // the dialog has been shown for this attempt
    std::shared_ptr<LayerLevelRoot> root; // null when the level's file is missing
};
