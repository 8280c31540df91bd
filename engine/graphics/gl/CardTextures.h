// What the graphics card holds of the game's textures. All pages are layers of one texture, so that a pixel needs a
// single look-up whatever page it comes from; any other size has a texture of its own.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/graphics/Painter.h"

namespace engine::card {

/// Where the shader finds the textures of a batch.
struct Sheets {
    struct Place {
        float layer = 0, sharper = 0; // sharper: how many smaller copies to pass over
    };
    std::array<Place, Painter::texturesAtOnce> places;
    float width = 1, height = 1; // of each
};
/// Binds the textures of a batch, after bringing to the card what it doesn't have yet.
Sheets bind(const std::vector<std::shared_ptr<Texture>>&);

/// A new context. Whatever an earlier one held has gone with it, and comes again when it is next drawn.
void open();
/// Textures that live on no longer reach for the card.
void close();

} // namespace engine::card
