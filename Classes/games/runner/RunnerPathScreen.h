// The runner's way over the meadows.
#pragma once

#include "games/path/PathLayer.h"

class LayerCilGameAncient : public PathLayer {
public:
    static void open(engine::Node& home);
    bool init() override;
};
