// Every picture of the game by its full name, "help/random/towa_tourist.png". Whoever finds one will soon show it: it
// is read beside the game, and stays as long as it is seen, and somewhat longer.
//
// A description file lists sheets, as WebP, PNG or JPEG files, and where the pictures stand on them, in pixels, y down:
// x, y, width, height, and for a picture that may be stretched how wide the edges are that keep their size. So sizes
// are known without reading a sheet.
//
//     {"sheets": [{"file": "sheets/popup.png", "scale": 2,
//                  "pictures": {"close.png": [4, 4, 96, 96], "board.png": [104, 4, 160, 160, 64, 64]}}]}
//
// "file": "pictures/" is a folder in which each of them has a file of its own, "pictures/close.png.webp": then nothing
// is read that nobody sees.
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
    Size stretch; // how much of the left/right and top/bottom edge keeps its size when the picture is stretched, in
                  // design points; 0: all stretches
    std::shared_ptr<Texture> sheet;
    bool missing = false; // a placeholder stands for it

    /// A part that hides all that lies below it, in pixels of the sheet. Empty until the GPU has the sheet.
    const Rect& solid() const {
        if (!solidKnown) findSolid();
        return solidPart;
    }
    void findSolid() const;
    mutable Rect solidPart{};
    mutable bool solidKnown = false;
};
using PicturePtr = std::shared_ptr<const Picture>;

enum class Look : uint8_t { plain, grey, glowing }; // glowing: adds its light to what lies below

/// Some pixels of a sheet, y down, and the box of a node's own space that they fill: a letter of a text.
struct SheetPart {
    Texture* sheet;
    Rect pixels, box;
};

namespace pictures {

/// Art is drawn at twice its size, so that it stays sharp on a phone. A loose file counts as such too.
inline constexpr float pixelsPerPoint = 2;

/// Adds the pictures of a sheet description. False, with a line in the log, when it can't be read; what is wrong with a
/// single picture leaves out only that one.
bool addSheets(std::string_view descriptionFile);
/// The picture of this name: from the sheets, or a loose file. Where there is neither, a placeholder that nobody
/// overlooks, and one line in the log.
PicturePtr find(std::string_view name);
bool exists(std::string_view name);
/// It may be needed at any moment: once read, it stays on the GPU.
void keep(std::string_view name);
/// The alpha, 0 to 255, of a picture's point, counted from its bottom left in design points: for exact hits. 0 outside.
int alphaAt(const Picture&, Point);
/// Frees the sheets that nobody uses: between scenes, or when memory runs short.
void tidy();
/// Forgets every picture: for tests.
void forget();

} // namespace pictures
} // namespace engine
