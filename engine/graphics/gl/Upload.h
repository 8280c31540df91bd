// A texture as the GPU takes it: in tiles that stand close together on a page, each with its smaller copies.
#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/Texture.h"

namespace engine::gpu {

/// A half and a quarter follow the whole. Smaller nothing is shown.
constexpr int copies = 3;

struct Upload {
    /// Reads the texture. That takes long, and may be done on any thread.
    explicit Upload(std::shared_ptr<Texture>);

    std::shared_ptr<Texture> texture;
    struct Tile {
        std::vector<Pixels> pixels; // the whole, then its smaller copies
        int left, top;              // on the texture
    };
    std::vector<Tile> tiles; // row by row
    int columns = 1, tileWidth = 0, tileHeight = 0;
    Solid solid;
};

} // namespace engine::gpu
