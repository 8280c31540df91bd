// What the GPU holds of the game's pictures. They all stand on the pages of one atlas, as close together as they fit,
// so that a screen is drawn in one go. The atlas never grows: whatever was not seen for longest makes room.
#pragma once

#include <array>

#include "engine/graphics/Painter.h"

namespace engine::gpu {

/// As Painter says it.
void ask(Texture&);
bool bring(Texture&);
bool waits();

/// Before each frame: what was read meanwhile comes to the GPU, a little at a time.
void prepare();
/// The same for the first one: waits until all is there.
void prepareAll();
/// After drawing: waits for what was missing and brings it. False when nothing was: then the picture is complete.
bool complete();
/// Draws from the atlas. For each page it says how many smaller copies to pass over.
std::array<float, Painter::mostPages> bind();

/// A new context. Whatever an earlier one held has gone with it, and comes again when it is next drawn.
void open();
/// Textures that live on no longer reach for the GPU.
void close();

} // namespace engine::gpu
