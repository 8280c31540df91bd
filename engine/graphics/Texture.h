// The pixels behind pictures and letters. The GPU takes them when they are asked for, and lets go of those that were
// not seen for longest.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Geometry.h"
#include "engine/graphics/OnGpu.h"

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

    /// A WebP, PNG or JPEG file. Empty, with a line in the log, when the file is missing or damaged.
    static Pixels read(std::string_view file);
    bool savePng(const std::string& path) const;

    /// Bytes that all pictures take, on the GPU and beside it: now, and the most there ever were.
    struct Memory {
        static void take(ptrdiff_t bytes);
        static size_t now(), most();
    };
};
using PixelsPtr = std::shared_ptr<const Pixels>;

/// Where pixels hide all that lies below them.
class Solid {
public:
    Solid() = default;
    explicit Solid(const Pixels&);
    bool empty() const { return blocks.empty(); }
    bool at(int x, int y) const {
        return x >= 0 && y >= 0 && x / block < width && y / block < height &&
               blocks[size_t(y / block * width + x / block)];
    }
    /// The largest such box of a picture, so far inside that no pixel drawn from it takes in others.
    Rect largest(const Rect& picture) const { return picture == whole ? ofWhole : find(picture); }

private:
    Rect find(const Rect& picture) const;
    Rect whole, ofWhole; // most sheets hold a single picture: that takes long, and is known before anybody asks
    static constexpr int block = 4; // pixels: fine enough
    int width = 0, height = 0;      // in blocks
    std::vector<bool> blocks;
};

class Texture : public std::enable_shared_from_this<Texture> {
public:
    /// All textures share the GPU's pages, which are this wide and high. What is larger than half a page stands there
    /// in tiles.
    static constexpr int pageSize = 1024;

    Texture(int w, int h) : width(w), height(h) {}
    virtual ~Texture() = default;
    const int width, height; // at least, where the pixels aren't read yet
    /// On whatever thread wants them.
    virtual PixelsPtr pixels() = 0;
    /// The pixels are in memory anyway: the GPU has them at once. Others take some frames.
    virtual bool atHand() const { return false; }
    /// 0 to 255; 0 outside. What it needs for that stays in memory until rest().
    int alphaAt(int x, int y);
    /// Gives back all memory that can be filled again.
    void rest();

    /// Rows written since the GPU took them: letters join a page one by one.
    struct Rows {
        int from, to;
    };
    std::vector<Rows> changed;
    void change(int from, int to);

    /// Where the GPU has it; ends with the texture.
    std::unique_ptr<OnGpu> onGpu;
    bool stays = false;                                         // there, however long it isn't seen
    enum : uint8_t { unasked, asked, reading } state = unasked; // what isn't there yet
    static inline unsigned turn = 0;                            // counts the frames: what `seen` means
    Solid solid;                                                // known once the GPU has had it

private:
    Pixels alpha;
};

/// One whose pixels exist nowhere else.
class KeptTexture : public Texture {
public:
    explicit KeptTexture(Pixels p) : Texture(p.width, p.height), kept(std::make_shared<Pixels>(std::move(p))) {}
    PixelsPtr pixels() override { return kept; }
    bool atHand() const override { return true; }

private:
    PixelsPtr kept;
};

} // namespace engine
