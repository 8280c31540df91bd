// The pixels behind pictures and letters. The card takes them when they are first drawn, and once more after a phone
// has taken its memory away.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Geometry.h"

namespace engine {

struct Pixels {
    int width = 0, height = 0;
    int channels = 4; // red, green, blue (each already multiplied by alpha) and alpha; or 1: alpha alone, drawn white
    std::shared_ptr<uint8_t[]> bytes; // row by row from the top

    Pixels() = default;
    /// Not yet filled.
    Pixels(int width, int height, int channels = 4);
    uint8_t* at(int x, int y) const { return &bytes[(size_t(y) * size_t(width) + size_t(x)) * size_t(channels)]; }
    size_t size() const { return size_t(width) * size_t(height) * size_t(channels); }
    explicit operator bool() const { return bytes != nullptr; }

    /// A PNG or JPEG file. Empty, with a line in the log, when the file is missing or damaged.
    static Pixels read(std::string_view file);
    bool savePng(const std::string& path) const;
};
using PixelsPtr = std::shared_ptr<const Pixels>;

/// Where pixels hide all that lies below them.
class Solid {
public:
    Solid() = default;
    explicit Solid(const Pixels&);
    bool empty() const { return blocks.empty(); }
    /// The largest such box of a picture, so far inside that no pixel drawn from it takes in others.
    Rect largest(const Rect& picture) const;

private:
    static constexpr int block = 4; // pixels: fine enough
    int width = 0, height = 0;      // in blocks
    std::vector<bool> blocks;
};

class Texture : public std::enable_shared_from_this<Texture> {
public:
    /// The card keeps all textures that are this wide and high as the pages of one book: what stands on them is drawn
    /// together. Any other size costs a draw call of its own.
    static constexpr int pageSize = 1024;

    explicit Texture(bool page) : isPage(page) {}
    virtual ~Texture() = default;
    const bool isPage;
    virtual PixelsPtr pixels() = 0;
    /// 0 to 255; 0 outside. What it needs for that stays in memory until rest().
    int alphaAt(int x, int y);
    /// Gives back all memory that can be filled again.
    void rest();

    /// Rows written since the card took them: letters join a page one by one.
    struct Rows {
        int from = 0, to = 0;
    } changed;

    /// What a painter keeps of it; ends with the texture.
    struct OnCard {
        virtual ~OnCard() = default;
    };
    std::unique_ptr<OnCard> onCard;
    Solid solid; // known once the card has had it
    int slot = 0; // where the painter found it in its batch: looked at first

private:
    Pixels alpha;
};

/// One whose pixels exist nowhere else.
class KeptTexture : public Texture {
public:
    explicit KeptTexture(Pixels p)
        : Texture(p.width == pageSize && p.height == pageSize), kept(std::make_shared<Pixels>(std::move(p))) {}
    PixelsPtr pixels() override { return kept; }

private:
    PixelsPtr kept;
};

} // namespace engine
