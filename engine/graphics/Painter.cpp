#include "engine/graphics/Painter.h"

#include <array>

#include "engine/core/Node.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Texture.h"

namespace engine {

namespace {

/// A glowing colour has no alpha of its own: it takes nothing away from what lies below.
uint32_t packed(const Tint& t, Look look = Look::plain) {
    const auto byte = [](float part) { return uint32_t(std::clamp(part, 0.f, 1.f) * 255 + 0.5f); };
    const uint32_t alpha = look == Look::glowing ? 0 : byte(t.a);
    return byte(t.r * t.a) | byte(t.g * t.a) << 8 | byte(t.b * t.a) << 16 | alpha << 24;
}

/// A stretched picture in up to nine parts: along one axis, its edges keep their size and the middle takes the rest.
struct Stretch {
    struct Span {
        float pixel, pixels, at, length;
    };
    std::array<Span, 3> spans;
    int count = 0;

    Stretch(float pixel, float pixels, float at, float length, float edge, float pixelsPerPoint) {
        const float kept = std::min(edge, length / 2), keptPixels = edge * pixelsPerPoint;
        if (edge > 0) add(pixel, keptPixels, at, kept);
        add(pixel + keptPixels, pixels - 2 * keptPixels, at + kept, length - 2 * kept);
        if (edge > 0) add(pixel + pixels - keptPixels, keptPixels, at + length - kept, kept);
    }
    void add(float pixel, float pixels, float at, float length) {
        if (length > 0) spans[size_t(count++)] = {pixel, pixels, at, length};
    }
};

} // namespace

Painter* Painter::screen = nullptr;

void Painter::picture(const Picture& p, const Rect& box, const Transform& world, const Tint& tint, Look look) {
    if (tint.a <= 0) return;
    const uint32_t colour = packed(tint, look), kind = kindOf(p.sheet.get(), look);
    if ((p.stretch.width <= 0 && p.stretch.height <= 0) || p.size == Size{box.width, box.height}) {
        return quad(kind, p.onSheet, box, world, colour, colour);
    }
    const Stretch across(p.onSheet.x, p.onSheet.width, box.x, box.width, p.stretch.width,
                         p.onSheet.width / p.size.width);
    // The sheet runs down and the box up, but both edges are alike.
    const Stretch upright(p.onSheet.y, p.onSheet.height, 0, box.height, p.stretch.height,
                          p.onSheet.height / p.size.height);
    for (int row = 0; row < upright.count; row++) {
        const auto& v = upright.spans[size_t(row)];
        for (int column = 0; column < across.count; column++) {
            const auto& h = across.spans[size_t(column)];
            quad(kind, {h.pixel, v.pixel, h.pixels, v.pixels},
                 {h.at, box.y + box.height - v.at - v.length, h.length, v.length}, world, colour, colour);
        }
    }
}

void Painter::part(Texture& texture, const Rect& pixels, const Rect& box, const Transform& world, const Tint& tint,
                   Look look) {
    if (tint.a <= 0) return;
    const uint32_t colour = packed(tint, look);
    quad(kindOf(&texture, look), pixels, box, world, colour, colour);
}

void Painter::fill(const Rect& box, const Transform& world, const Tint& tint) {
    gradient(box, world, tint, tint);
}

void Painter::gradient(const Rect& box, const Transform& world, const Tint& bottom, const Tint& top) {
    if (bottom.a > 0 || top.a > 0) quad(kindOf(nullptr, Look::plain), {}, box, world, packed(bottom), packed(top));
}

Pixels Painter::photograph(const Node&, Size, float) {
    return {};
}

// ---- clipping: what sticks out is cut off here, so that a clip never ends a batch

void Painter::pushClip(const Rect& box, const Transform& world) {
    const Point a = world({box.x, box.y}), b = world({box.x + box.width, box.y}),
                c = world({box.x, box.y + box.height}), d = world({box.x + box.width, box.y + box.height});
    const Edges around = clips.back();
    clips.push_back(
        {std::max(around.left, std::min({a.x, b.x, c.x, d.x})), std::max(around.bottom, std::min({a.y, b.y, c.y, d.y})),
         std::min(around.right, std::max({a.x, b.x, c.x, d.x})), std::min(around.top, std::max({a.y, b.y, c.y, d.y}))});
}

void Painter::popClip() {
    clips.pop_back();
}

/// Puts what is left of the next four corners in their place.
void Painter::cut(const Corner* corners, const Edges& clip) {
    // Each of the four edges adds one corner, or a few where rounding has bent a straight line.
    std::array<Corner, 20> shape, next;
    size_t count = 4;
    std::copy_n(corners, count, shape.begin());

    const auto between = [](const Corner& a, const Corner& b, float part) {
        const auto mix = [part](float from, float to) { return from + (to - from) * part; };
        Corner c{mix(a.x, b.x), mix(a.y, b.y), mix(a.u, b.u), mix(a.v, b.v), 0, a.kind};
        for (int shift = 0; shift < 32; shift += 8) {
            c.colour |= uint32_t(mix(float(a.colour >> shift & 255), float(b.colour >> shift & 255)) + 0.5f) << shift;
        }
        return c;
    };
    const auto cutAt = [&](auto inside) { // how far a corner lies inside this edge; below 0 it sticks out
        size_t kept = 0;
        for (size_t i = 0; i < count; i++) {
            const Corner &from = shape[i], &to = shape[(i + 1) % count];
            const float a = inside(from), b = inside(to);
            if (a >= 0) next[kept++] = from;
            if ((a >= 0) != (b >= 0)) next[kept++] = between(from, to, a / (a - b));
        }
        count = kept;
        shape = next;
    };
    cutAt([&](const Corner& c) { return c.x - clip.left; });
    cutAt([&](const Corner& c) { return clip.right - c.x; });
    cutAt([&](const Corner& c) { return c.y - clip.bottom; });
    cutAt([&](const Corner& c) { return clip.top - c.y; });

    // A fan of quads around the first corner; the last one may be a triangle.
    for (size_t i = 1; i + 1 < count; i += 2) {
        for (const size_t corner : {size_t(0), i, i + 1, std::min(i + 2, count - 1)}) {
            batch.corners[batch.used++] = shape[corner];
        }
    }
}

// ---- batches

uint32_t Painter::kindOf(Texture* texture, Look look) {
    constexpr size_t room = 128 * 4; // for all quads of one picture, stretched and cut
    if (batch.used + room > quadsAtOnce * 4) flush();
    if (!texture) return noTexture;
    auto& known = batch.textures;
    auto slot = size_t(texture->slot);
    if (slot >= known.size() || known[slot].get() != texture) {
        const auto found = std::find_if(known.begin(), known.end(), [&](const auto& t) { return t.get() == texture; });
        slot = size_t(found - known.begin());
        const bool joins = known.empty() || (texture->isPage && known.front()->isPage && slot < texturesAtOnce);
        if (found == known.end()) {
            if (!joins) {
                flush();
                slot = 0;
            }
            known.push_back(texture->shared_from_this());
        }
        texture->slot = int(slot);
    }
    return uint32_t(slot) | (look == Look::grey ? greyKind : 0);
}

void Painter::quad(uint32_t kind, const Rect& pixels, const Rect& box, const Transform& world, uint32_t bottom,
                   uint32_t top) {
    const Point origin = world({box.x, box.y}), across{world.a * box.width, world.b * box.width},
                up{world.c * box.height, world.d * box.height};
    const float left = origin.x + std::min(0.f, across.x) + std::min(0.f, up.x),
                right = origin.x + std::max(0.f, across.x) + std::max(0.f, up.x),
                low = origin.y + std::min(0.f, across.y) + std::min(0.f, up.y),
                high = origin.y + std::max(0.f, across.y) + std::max(0.f, up.y);
    const Edges& clip = clips.back();
    if (!(left < clip.right && right > clip.left && low < clip.top && high > clip.bottom)) return;

    const float u = pixels.x + pixels.width, v = pixels.y + pixels.height;
    Corner* corners = &batch.corners[batch.used];
    corners[0] = {origin.x, origin.y, pixels.x, v, bottom, kind};
    corners[1] = {origin.x + across.x, origin.y + across.y, u, v, bottom, kind};
    corners[2] = {origin.x + across.x + up.x, origin.y + across.y + up.y, u, pixels.y, top, kind};
    corners[3] = {origin.x + up.x, origin.y + up.y, pixels.x, pixels.y, top, kind};
    const bool sticksOut = left < clip.left || right > clip.right || low < clip.bottom || high > clip.top;
    if (sticksOut && clips.size() > 1) {
        cut(corners, clip);
    } else {
        batch.used += 4;
    }
}

void Painter::flush() {
    if (batch.used > 0) {
        send(batch);
        now.drawCalls++;
        now.quads += int(batch.used / 4);
    }
    batch.used = 0;
    batch.textures.clear();
}

void Painter::begin(Size area, float pixelsPerPoint) {
    fineness = pixelsPerPoint;
    clips.assign(1, {0, 0, area.width, area.height});
    now = {};
}

void Painter::finish() {
    flush();
    last = now;
}

void BlindPainter::frame(const Node& root) {
    begin(Stage::get().size(), 1);
    root.paint(*this, {}, {});
    finish();
}

} // namespace engine
