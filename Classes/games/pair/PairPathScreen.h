// The magic pair's way over a lake at night.
#pragma once

#include "games/path/PathLayer.h"

class LayerMagicLakeComplain : public PathLayer {
public:
    static void open(engine::Node& home);
    bool init() override;
};
