#include "engine/graphics/Painter.h"

#include <array>
#include <bit>

#include "engine/core/Node.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Texture.h"

namespace engine {

namespace {

/// A glowing colour has no alpha of its own: it takes nothing away from what lies below.
uint32_t packed(const Tint& t, Look look = Look::plain) {
    if (t == Tint{}) return look == Look::glowing ? 0xffffff : 0xffffffff;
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
    /// Where a pixel of the sheet comes to lie.
    float placeOf(float pixel) const {
        const Span* span = spans.data();
        for (int i = 1; i < count && pixel > spans[size_t(i)].pixel; i++) span++;
        return span->at + std::min(1.f, (pixel - span->pixel) / span->pixels) * span->length;
    }
};

} // namespace

Painter* Painter::screen = nullptr;

void Painter::picture(const Picture& p, const Rect& box, const Transform& world, const Tint& tint, Look look) {
    if (tint.a <= 0) return;
    const uint32_t colour = packed(tint, look);
    Texture* sheet = p.sheet.get();
    if ((p.stretch.width <= 0 && p.stretch.height <= 0) || p.size == Size{box.width, box.height}) {
        if (!quad(sheet, look, p.onSheet, box, world, colour, colour) || colour >> 24 != 255) return;
        const Rect& solid = p.solid();
        const float x = box.width / p.onSheet.width, y = box.height / p.onSheet.height;
        return cover({box.x + (solid.x - p.onSheet.x) * x,
                      box.y + (p.onSheet.y + p.onSheet.height - solid.y - solid.height) * y, solid.width * x,
                      solid.height * y},
                     world);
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
            quad(sheet, look, {h.pixel, v.pixel, h.pixels, v.pixels},
                 {h.at, box.y + box.height - v.at - v.length, h.length, v.length}, world, colour, colour);
        }
    }
    if (const Rect& solid = p.solid(); solid.width > 0 && colour >> 24 == 255) {
        const float left = across.placeOf(solid.x), top = upright.placeOf(solid.y);
        const float height = upright.placeOf(solid.y + solid.height) - top;
        cover({left, box.y + box.height - top - height, across.placeOf(solid.x + solid.width) - left, height}, world);
    }
}

void Painter::part(Texture& texture, const Rect& pixels, const Rect& box, const Transform& world, const Tint& tint,
                   Look look) {
    if (tint.a <= 0) return;
    const uint32_t colour = packed(tint, look);
    quad(&texture, look, pixels, box, world, colour, colour);
}

void Painter::fill(const Rect& box, const Transform& world, const Tint& tint) {
    gradient(box, world, tint, tint);
}

void Painter::gradient(const Rect& box, const Transform& world, const Tint& bottom, const Tint& top) {
    if (bottom.a <= 0 && top.a <= 0) return;
    quad(nullptr, Look::plain, {}, box, world, packed(bottom), packed(top));
    if (bottom.a >= 1 && top.a >= 1) cover({box.x + 1, box.y + 1, box.width - 2, box.height - 2}, world);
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
void Painter::cut(const Edges& clip) {
    // Each of the four edges adds one corner, or a few where rounding has bent a straight line.
    std::array<Corner, 20> shape, left;
    size_t count = 4;
    std::copy_n(next(), count, shape.begin());

    const auto between = [](const Corner& a, const Corner& b, float part) {
        const auto mix = [part](float from, float to) { return from + (to - from) * part; };
        Corner c{mix(a.x, b.x), mix(a.y, b.y), mix(a.u, b.u), mix(a.v, b.v), 0, a.kind};
        for (int shift = 0; shift < 32; shift += 8) {
            c.colour |= uint32_t(mix(float(a.colour >> shift & 255), float(b.colour >> shift & 255)) + 0.5f) << shift;
        }
        return c;
    };
    const auto cutAt = [&](auto inside) { // how far a corner lies inside this edge; below 0 it sticks out
        size_t stay = 0;
        for (size_t i = 0; i < count; i++) {
            const Corner &from = shape[i], &to = shape[(i + 1) % count];
            const float a = inside(from), b = inside(to);
            if (a >= 0) left[stay++] = from;
            if ((a >= 0) != (b >= 0)) left[stay++] = between(from, to, a / (a - b));
        }
        count = stay;
        shape = left;
    };
    cutAt([&](const Corner& c) { return c.x - clip.left; });
    cutAt([&](const Corner& c) { return clip.right - c.x; });
    cutAt([&](const Corner& c) { return c.y - clip.bottom; });
    cutAt([&](const Corner& c) { return clip.top - c.y; });

    // A fan of quads around the first corner; the last one may be a triangle.
    for (size_t i = 1; i + 1 < count; i += 2) {
        Corner* to = next();
        for (const size_t corner : {size_t(0), i, i + 1, std::min(i + 2, count - 1)}) *to++ = shape[corner];
        used += 4;
    }
}

// ---- what large solid pictures in front hide isn't drawn: a phone's time goes into pixels

namespace {
constexpr int cell = 8;       // points
constexpr int strip = 64;     // cells side by side: a number holds one bit for each
constexpr float large = 4000; // square points: less isn't worth taking apart

/// Those cells of a strip that lie from..to on the screen.
uint64_t cells(int ofStrip, int from, int to) {
    from = std::max(from - ofStrip * strip, 0);
    to = std::min(to - ofStrip * strip, strip);
    return from < to ? ~uint64_t(0) >> (strip - to + from) << from : 0;
}
} // namespace

void Painter::cover(const Rect& box, const Transform& world) {
    const float width = box.width * world.a, height = box.height * world.d;
    if (world.b != 0 || world.c != 0 || !(std::abs(width * height) > large)) return;
    const Point a = world({box.x, box.y});
    const Edges& clip = clips.back();
    const float left = std::max(clip.left, a.x + std::min(0.f, width)),
                right = std::min(clip.right, a.x + std::max(0.f, width)),
                bottom = std::max(clip.bottom, a.y + std::min(0.f, height)),
                top = std::min(clip.top, a.y + std::max(0.f, height));
    const int first = int(std::ceil(left / cell)), end = int(right / cell);
    for (int s = first / strip; s * strip < end; s++) {
        const uint64_t own = cells(s, first, end);
        for (int y = int(std::ceil(bottom / cell)); y < int(top / cell); y++) covered[size_t(s * cellsUp + y)] |= own;
    }
    covering = true;
}

/// The cells that this part of the screen touches.
Painter::Cells Painter::touched(const Edges& e) const {
    return {int(e.left / cell), int(e.bottom / cell), std::min(cellsAcross, int(e.right / cell) + 1),
            std::min(cellsUp, int(e.top / cell) + 1)};
}

bool Painter::hidden(const Edges& part) const {
    const Cells own = touched(part);
    for (int s = own.left / strip; s * strip < own.right; s++) {
        const uint64_t *rows = &covered[size_t(s * cellsUp)], each = cells(s, own.left, own.right);
        for (int y = own.bottom; y < own.top; y++) {
            if (each & ~rows[y]) return false;
        }
    }
    return true;
}

/// Takes the next four corners, an upright picture, apart and puts those parts in their place that are seen.
void Painter::takeApart(const Edges& seen) {
    std::array<Corner, 4> whole;
    std::copy_n(next(), 4, whole.begin());
    const Cells own = touched(seen);
    const auto edge = [](int at, int first, int end, float from, float to) {
        return at == first ? from : at == end ? to : float(at * cell);
    };
    for (int s = own.left / strip; s * strip < own.right; s++) {
        const uint64_t *rows = &covered[size_t(s * cellsUp)], each = cells(s, own.left, own.right);
        for (int y = own.bottom, end; y < own.top; y = end) { // rows in which the same cells are seen stay together
            uint64_t open = each & ~rows[y];
            for (end = y + 1; end < own.top && (each & ~rows[end]) == open;) end++;
            while (open) {
                const int from = std::countr_zero(open), to = from + std::countr_one(open >> from);
                open &= ~cells(0, from, to);
                keep(whole, {edge(s * strip + from, own.left, own.right, seen.left, seen.right),
                             edge(y, own.bottom, own.top, seen.bottom, seen.top),
                             edge(s * strip + to, own.left, own.right, seen.left, seen.right),
                             edge(end, own.bottom, own.top, seen.bottom, seen.top)});
            }
        }
    }
}

void Painter::keep(const std::array<Corner, 4>& whole, const Edges& part) {
    Corner* piece = next();
    std::copy_n(whole.begin(), 4, piece);
    used += 4;
    const Corner &a = whole[0], &b = whole[2];
    const auto narrow = [&](float Corner::*place, float Corner::*pixel, float low, float high) {
        const float from = std::min(a.*place, b.*place), to = std::max(a.*place, b.*place);
        if (low <= from && high >= to) return;
        for (int i = 0; i < 4; i++) {
            const float at = piece[i].*place == from ? low : high;
            piece[i].*place = at;
            piece[i].*pixel = a.*pixel + (b.*pixel - a.*pixel) * ((at - a.*place) / (b.*place - a.*place));
        }
    };
    narrow(&Corner::x, &Corner::u, part.left, part.right);
    narrow(&Corner::y, &Corner::v, part.bottom, part.top);
}

// ---- batches

/// Room for four more corners.
Painter::Corner* Painter::next() {
    if (used + 4 > corners.size()) corners.insert(corners.begin(), corners.size() + 4096, {});
    return corners.data() + corners.size() - used - 4;
}

uint32_t Painter::kindOf(Texture* texture, Look look) {
    if (!texture) return noTexture;
    const auto& known = batches.back().textures;
    auto slot = size_t(texture->slot);
    if (slot >= known.size() || known[slot].get() != texture) {
        const auto found = std::find_if(known.begin(), known.end(), [&](const auto& t) { return t.get() == texture; });
        slot = size_t(found - known.begin());
        if (found == known.end()) {
            const bool joins = known.empty() || (texture->isPage && known.front()->isPage && slot < texturesAtOnce);
            if (!joins) {
                nextBatch();
                slot = 0;
            }
            batches.back().textures.push_back(texture->shared_from_this());
        }
        texture->slot = int(slot);
    }
    return uint32_t(slot) | (look == Look::grey ? greyKind : 0);
}

/// Whether any of it is seen.
bool Painter::quad(Texture* texture, Look look, const Rect& pixels, const Rect& box, const Transform& world,
                   uint32_t bottom, uint32_t top) {
    const Point origin = world({box.x, box.y}), across{world.a * box.width, world.b * box.width},
                up{world.c * box.height, world.d * box.height};
    const Edges whole{origin.x + std::min(0.f, across.x) + std::min(0.f, up.x),
                      origin.y + std::min(0.f, across.y) + std::min(0.f, up.y),
                      origin.x + std::max(0.f, across.x) + std::max(0.f, up.x),
                      origin.y + std::max(0.f, across.y) + std::max(0.f, up.y)};
    const Edges& clip = clips.back();
    const Edges seen{std::max(whole.left, clip.left), std::max(whole.bottom, clip.bottom),
                     std::min(whole.right, clip.right), std::min(whole.top, clip.top)};
    if (!(seen.left < seen.right && seen.bottom < seen.top) || (covering && hidden(seen))) return false;

    const uint32_t kind = kindOf(texture, look);
    const float u = pixels.x + pixels.width, v = pixels.y + pixels.height;
    Corner* to = next();
    to[0] = {origin.x, origin.y, pixels.x, v, bottom, kind};
    to[1] = {origin.x + across.x, origin.y + across.y, u, v, bottom, kind};
    to[2] = {origin.x + across.x + up.x, origin.y + across.y + up.y, u, pixels.y, top, kind};
    to[3] = {origin.x + up.x, origin.y + up.y, pixels.x, pixels.y, top, kind};
    const bool upright = world.b == 0 && world.c == 0 && bottom == top, sticksOut = clips.size() > 1 && seen != whole;
    if (upright && (sticksOut || (covering && (seen.right - seen.left) * (seen.top - seen.bottom) > large))) {
        takeApart(seen);
    } else if (sticksOut) {
        cut(clip);
    } else {
        used += 4;
    }
    return true;
}

void Painter::nextBatch() {
    Batch& done = batches.back();
    done.to = used;
    if (done.from == used)
        done.textures.clear();
    else
        batches.push_back({used, used, {}});
}

void Painter::begin(Size area, float pixelsPerPoint) {
    fineness = pixelsPerPoint;
    clips.assign(1, {0, 0, area.width, area.height});
    cellsAcross = int(std::ceil(area.width / cell));
    cellsUp = int(std::ceil(area.height / cell));
    covered.assign(size_t((cellsAcross + strip - 1) / strip * cellsUp), 0);
    covering = false;
    used = 0;
    batches.assign(1, {});
}

void Painter::finish() {
    nextBatch();
    batches.pop_back();
    std::reverse(batches.begin(), batches.end());
    last = {0, int(used / 4)};
    for (Batch& b : batches) {
        b = {used - b.to, used - b.from, std::move(b.textures)};
        last.drawCalls += int((b.to - b.from - 1) / (quadsAtOnce * 4)) + 1;
    }
    if (used > 0) send(batches, std::span(corners).last(used));
    batches.clear();
}

void BlindPainter::frame(const Node& root) {
    begin(Stage::get().size(), 1);
    root.paint(*this, {}, {});
    finish();
}

} // namespace engine
