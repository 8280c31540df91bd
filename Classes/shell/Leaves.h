// From scene to scene: a wave of leaves closes over the old one, and rolls on over the new one. To the right on the way
// to a level, to the left on the way home. Where much is read meanwhile, the panda looks out of them.
#pragma once

#include "engine/core/Node.h"

class Leaves : public engine::Node {
public:
    /// From now on scenes change behind it.
    static void hang();

    bool init() override;
    void paint(engine::Painter&, const engine::Transform& parent, const engine::Tint&) const override;

private:
    void lookOut(engine::Seconds changing) const;

    engine::NodePtr panda;
    mutable double shutSince = 0; // seconds of play
};
