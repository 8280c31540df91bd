// From scene to scene: a wave of leaves closes over the old one, and rolls on over the new one. To the right on the way
// to a level, to the left on the way home.
#pragma once

#include "engine/core/Node.h"

class Leaves : public engine::Node {
public:
    /// From now on scenes change behind it.
    static void hang();

    bool init() override;
    void paint(engine::Painter&, const engine::Transform& parent, const engine::Tint&) const override;
};
