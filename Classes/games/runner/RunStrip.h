// Something long in a runner's level: two ends, and between them as many pieces as fit.
#pragma once

#include "engine/core/Node.h"
#include "engine/graphics/Pictures.h"

class RunStrip : public engine::Node {
public:
    struct Pictures {
        engine::PicturePtr left, middle, right; // ends may be missing
        bool mirrored = false;                  // the left end serves on the right, too
    };
    using Node::init;
    /// Its upper left corner is its position.
    bool init(const Pictures&, float length);
    void draw(engine::Painter&, const engine::Transform& world, const engine::Tint&) const override;

private:
    Pictures pictures;
    float length = 0;
};
