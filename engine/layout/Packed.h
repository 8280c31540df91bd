// A packed layout file as it was read: its parts, and the keys of its timeline. For the layout folder only.
#pragma once

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Action.h"
#include "engine/core/Geometry.h"

namespace engine {

/// The keys of a timeline, shared by all timelines of a file.
struct Tracks {
    enum class Property : uint8_t { at, scale, turn, skew, opacity, colour, visible, picture };
    using Value = std::array<float, 3>; // as many as the property has; a picture: its index in `pictures`
    struct Key {
        float frame;
        Value value;
        int ease; // how it is reached from the key before: an Ease, or one of the two below
    };
    static constexpr int even = -1, jump = -2;
    struct Track {
        Property property;
        size_t first, count; // of the keys
    };
    /// A node that moves, by the names that lead to it.
    struct Moved {
        std::vector<std::string> path;
        size_t first, count; // of the tracks
    };

    std::vector<Moved> nodes;
    std::vector<Track> tracks;
    std::vector<Key> keys;
    std::vector<std::string> pictures;
    std::map<std::string, std::pair<int, int>, std::less<>> clips;
    int length = 0;
    std::string file;
};

namespace layout {

/// One node of a layout.
struct Part {
    enum class Kind : uint8_t {
        node,
        picture,
        button,
        text,
        letters,
        bar,
        panel,
        box,
        list,
        layout,
        figure,
        particles
    };
    Kind kind = Kind::node;
    std::string name, data;

    Point at, scale{1, 1}, skew, anchor{0.5f, 0.5f};
    std::optional<Size> size;
    float turn = 0;
    int z = 0, opacity = 255;
    std::optional<Colour> colour;
    bool hidden = false;

    std::string shows;             // a picture, words, or a file
    std::string pressed, disabled; // pictures of a button
    std::string font, clip;
    std::optional<Colour> edge; // outline of a text
    float edgeWidth = 0, points = 30, percent = 100;
    std::string align, ways;
    Size inner; // of a list
    bool blocks = false, cuts = false, glows = false, colourless = false, backwards = false;

    std::vector<Part> children;
};

struct Packed {
    Part root;
    std::shared_ptr<const Tracks> tracks;
};

/// Null when the file's text is damaged; `fault` then says what is wrong.
std::shared_ptr<const Packed> unpack(const std::string& file, const std::string& text, std::string& fault);

} // namespace layout
} // namespace engine
