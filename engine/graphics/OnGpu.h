// Where the GPU has a texture: in tiles, on the pages that all share.
#pragma once

#include <cstdint>
#include <vector>

namespace engine {

struct OnGpu {
    virtual ~OnGpu() = default;
    struct Tile {
        uint32_t page;
        float x, y; // what to add to a place on the texture to find it on the page
    };
    std::vector<Tile> tiles;           // row by row
    int tileWidth = 0, tileHeight = 0; // of each but the last ones
    int columns = 1;
    unsigned seen = 0; // when it was last drawn, or lately when a screen covers it
};

} // namespace engine
