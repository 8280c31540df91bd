#include "engine/graphics/gl/Upload.h"

#include <cstring>

namespace engine::gpu {

namespace {

// A pixel of the smallest copy. So far a tile goes on beyond its edges, and then comes as much clear room on all sides:
// no copy takes in what stands beside it, or stood there before.
constexpr int margin = 1 << (copies - 1);
constexpr int largestTile = Texture::pageSize / 2 - 4 * margin; // two stand side by side

/// A part of a picture, with clear pixels around it.
Pixels cut(const Pixels& picture, int left, int top, int right, int below) {
    const auto with = [](int length) { return margin + (length + margin - 1) / margin * margin + margin; };
    const int width = right - left;
    Pixels part(with(width), with(below - top));
    std::memset(part.bytes.get(), 0, part.size());
    for (int y = top; y < below; y++)
        std::memcpy(part.at(margin, margin + y - top), picture.at(left, y), size_t(width) * 4);
    return part;
}

/// Half as wide and high, each pixel the mean of four: red and blue side by side, then green and alpha.
Pixels halved(const Pixels& whole) {
    Pixels half(whole.width / 2, whole.height / 2);
    for (int y = 0; y < half.height; y++) {
        const auto *above = reinterpret_cast<const uint32_t*>(whole.at(0, 2 * y)), *below = above + whole.width;
        auto* to = reinterpret_cast<uint32_t*>(half.at(0, y));
        for (int x = 0; x < half.width; x++) {
            const uint32_t four[] = {above[2 * x], above[2 * x + 1], below[2 * x], below[2 * x + 1]};
            uint32_t even = 0x20002, odd = 0x20002;
            for (const uint32_t pixel : four) even += pixel & 0xff00ff, odd += pixel >> 8 & 0xff00ff;
            to[x] = (even >> 2 & 0xff00ff) | (odd >> 2 & 0xff00ff) << 8;
        }
    }
    return half;
}

} // namespace

Upload::Upload(std::shared_ptr<Texture> t) : texture(std::move(t)) {
    const PixelsPtr all = texture->pixels();
    solid = Solid(*all);
    tileWidth = std::min(all->width, largestTile);
    tileHeight = std::min(all->height, largestTile);
    columns = (all->width + tileWidth - 1) / tileWidth;
    for (int y = 0; y < all->height; y += tileHeight) {
        for (int x = 0; x < all->width; x += tileWidth) {
            const int left = std::max(0, x - margin), top = std::max(0, y - margin),
                      right = std::min(x + tileWidth + margin, all->width),
                      below = std::min(y + tileHeight + margin, all->height);
            Tile& tile = tiles.emplace_back(Tile{{cut(*all, left, top, right, below)}, left - margin, top - margin});
            while (int(tile.pixels.size()) < copies) tile.pixels.push_back(halved(tile.pixels.back()));
        }
    }
}

} // namespace engine::gpu
