// Finds room for boxes on a page: side by side on shelves, with their likes.
#pragma once

#include <optional>
#include <vector>

namespace engine {

class Shelves {
public:
    struct Place {
        int x, y;
    };
    Shelves(int width, int height) : width(width), shelves{{0, height, {{0, width}}}} {}
    /// The top left corner of a box; none when the page is full.
    std::optional<Place> reserve(int across, int down);
    /// A box that stood there, so wide, has gone: others may follow.
    void release(const Place&, int across);

private:
    struct Gap {
        int from, to;
    };
    struct Shelf {
        int top, height;
        std::vector<Gap> gaps; // from left to right
    };
    bool isEmpty(const Shelf& s) const { return !s.gaps.empty() && s.gaps[0].to - s.gaps[0].from == width; }

    int width;                  // of the page
    std::vector<Shelf> shelves; // from its top to its end
};

} // namespace engine
