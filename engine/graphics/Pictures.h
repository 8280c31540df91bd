// Every picture of the game by its full name, "help/random/towa_tourist.png". Most stand on sheets, which are read when
// one of their pictures is first drawn; a loose file works the same way. Sizes are known without reading a sheet.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/core/Geometry.h"

namespace engine {

class Texture;

struct Picture {
    std::string name;
    Size size;    // in design points
    Rect onSheet; // in pixels of the sheet, y down
    Size stretch; // how much of the left/right and top/bottom edge keeps its size when the picture is stretched; 0: all
                  // stretches
    std::shared_ptr<Texture> sheet;
    bool missing = false; // a placeholder stands for it
};
using PicturePtr = std::shared_ptr<const Picture>;

namespace pictures {

/// Adds the pictures of a sheet description. False, with a line in the log, when it can't be read.
bool addSheets(std::string_view descriptionFile);
/// The picture of this name: from the sheets, or a loose file. Where there is neither, a placeholder that nobody
/// overlooks, and one line in the log.
PicturePtr find(std::string_view name);
bool exists(std::string_view name);
/// The alpha, 0 to 255, of a picture's point, counted from its bottom left in design points: for exact hits. 0 outside.
int alphaAt(const Picture&, Point);
/// Frees the sheets that nobody uses: between scenes, or when memory runs short.
void tidy();

} // namespace pictures
} // namespace engine
