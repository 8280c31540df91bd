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
    Shelves(int width, int height) : width(width), height(height) {}
    /// The top left corner of a box; none when the page is full.
    std::optional<Place> reserve(int across, int down);
    void clear() { shelves.clear(); }

private:
    struct Shelf {
        int top, height, end;
    };
    int width, height; // of the page
    std::vector<Shelf> shelves;
};

} // namespace engine
