// The land behind a run. What is far moves slowly, what is near almost as fast as the ground.
#pragma once

#include "engine/graphics/Sprite.h"

class LayerFirmwareProperty : public engine::Node {
public:
    using Node::init;
    /// Each level has its time of day.
    bool init(int level);
    /// The runner has come so far.
    void show(float scroll);

private:
    struct Strip {
        float pace; // of the ground's
        engine::Size size;
        std::vector<engine::NodePtr> pieces; // side by side, as many as the screen needs
    };
    std::vector<Strip> strips;
};
