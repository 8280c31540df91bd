#include "engine/graphics/Painter.h"

#include <array>
#include <bit>
#include <utility>

#include "engine/core/Node.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Texture.h"

namespace engine {

namespace {

constexpr float worthIt = 4000; // square points: less hides nothing, and isn't taken apart
constexpr unsigned back = 120;  // frames: the player returns to what a screen covers, so it never looks older than this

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
    Spot spot;
    Texture* sheet = p.sheet.get();
    if (tint.a <= 0 || !find(box, world, spot, sheet)) return;
    if (!turnTo(sheet)) return;
    const uint32_t colour = packed(tint, look);
    if ((p.stretch.width <= 0 && p.stretch.height <= 0) || p.size == Size{box.width, box.height}) {
        put(spot, look, p.onSheet, box, world, colour, colour);
        if (colour >> 24 != 255 || spot.seen.area() < worthIt) return;
        const Rect& solid = p.solid();
        const float x = box.width / p.onSheet.width, y = box.height / p.onSheet.height;
        return cover(
            {box.x + (solid.x - p.onSheet.x) * x, box.y + (p.onSheet.y + p.onSheet.height - solid.y - solid.height) * y,
             solid.width * x, solid.height * y},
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

void Painter::parts(std::span<const SheetPart> parts, const Rect& around, const Transform& world, const Tint& tint) {
    Spot spot;
    if (tint.a <= 0 || !find(around, world, spot)) return;
    const uint32_t colour = packed(tint);
    const bool whole = spot.seen == spot.whole;
    for (size_t i = parts.size(); i-- > 0;) {
        const SheetPart& p = parts[i];
        if (whole && turnTo(p.sheet) && !latest.tiled)
            add(Look::plain, p.pixels, p.box, world, colour, colour);
        else
            quad(p.sheet, Look::plain, p.pixels, p.box, world, colour, colour);
    }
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

// ---- places on the screen

inline Painter::Spot Painter::spot(const Rect& box, const Transform& world) const {
    const auto [x, y] = world({box.x, box.y}) - corner;
    float width = world.a * box.width, height = world.d * box.height;
    Edges whole{x + std::min(0.f, width), y + std::min(0.f, height), x + std::max(0.f, width),
                y + std::max(0.f, height)};
    if (world.b != 0 || world.c != 0) {
        width = world.c * box.height;
        height = world.b * box.width;
        whole = {whole.left + std::min(0.f, width), whole.bottom + std::min(0.f, height),
                 whole.right + std::max(0.f, width), whole.top + std::max(0.f, height)};
    }
    const Edges& clip = clips.back();
    return {whole,
            {std::max(whole.left, clip.left), std::max(whole.bottom, clip.bottom), std::min(whole.right, clip.right),
             std::min(whole.top, clip.top)}};
}

/// False when nothing of the box is seen.
bool Painter::find(const Rect& box, const Transform& world, Spot& at, Texture* from) {
    at = spot(box, world);
    if (at.seen.left >= at.seen.right || at.seen.bottom >= at.seen.top) return false;
    if (!hidden.hides(at.seen)) return true;
    if (from && from->onGpu)
        from->onGpu->seen = Texture::turn - std::min(Texture::turn - from->onGpu->seen, back);
    else if (from && readsHidden)
        ask(*from);
    return false;
}

bool Painter::sees(const Rect& box, const Transform& world) {
    Spot at;
    return find(box, world, at);
}

// ---- clipping: what sticks out is cut off here, so that a clip never ends a batch

void Painter::pushClip(const Rect& box, const Transform& world) {
    clips.push_back(spot(box, world).seen);
}

void Painter::popClip() {
    clips.pop_back();
}

/// Puts what lies inside the clip.
void Painter::cut(const Piece& whole, const Edges& clip) {
    struct Point : Corner {
        uint32_t colour;
    };
    const auto mix = [](const Point& from, const Point& to, float part) {
        const auto one = [part](float a, float b) { return a + (b - a) * part; };
        Point p{{one(from.x, to.x), one(from.y, to.y), one(from.u, to.u), one(from.v, to.v)}, 0};
        for (int shift = 0; shift < 32; shift += 8) {
            p.colour |= uint32_t(one(float(from.colour >> shift & 255), float(to.colour >> shift & 255)) + 0.5f)
                        << shift;
        }
        return p;
    };
    // Each of the four edges adds one corner, or a few where rounding has bent a straight line.
    std::array<Point, 20> shape{{{whole.first, whole.colours[0]},
                                 {whole.across, whole.colours[1]},
                                 {{whole.across.x + whole.up.x - whole.first.x,
                                   whole.across.y + whole.up.y - whole.first.y, whole.across.u, whole.up.v},
                                  whole.colours[2]},
                                 {whole.up, whole.colours[2]}}},
        left;
    size_t count = 4;
    const auto cutAt = [&](auto inside) { // how far a corner lies inside this edge; below 0 it sticks out
        size_t stay = 0;
        for (size_t i = 0; i < count; i++) {
            const Point &from = shape[i], &to = shape[(i + 1) % count];
            const float a = inside(from), b = inside(to);
            if (a >= 0) left[stay++] = from;
            if ((a >= 0) != (b >= 0)) left[stay++] = mix(from, to, a / (a - b));
        }
        count = stay;
        shape = left;
    };
    cutAt([&](const Corner& c) { return c.x - clip.left; });
    cutAt([&](const Corner& c) { return clip.right - c.x; });
    cutAt([&](const Corner& c) { return c.y - clip.bottom; });
    cutAt([&](const Corner& c) { return clip.top - c.y; });

    const Point& a = shape[0];
    for (size_t i = 2; i < count; i++) { // a fan of triangles
        const Point &b = shape[i - 1], &c = shape[i];
        next() = {a, b, c, {a.colour, b.colour, c.colour}, whole.kind | triangleKind};
    }
}

// ---- what large solid pictures in front hide isn't drawn

void Painter::cover(const Rect& box, const Transform& world) {
    if (world.b != 0 || world.c != 0 || !(std::abs(box.width * world.a * box.height * world.d) > worthIt)) return;
    hidden.add(spot(box, world).seen);
}

/// Puts those parts of an upright picture that are seen.
void Painter::takeApart(const Piece& whole, const Edges& seen) {
    const Corner& first = whole.first;
    const float across = (whole.across.u - first.u) / (whole.across.x - first.x),
                up = (whole.up.v - first.v) / (whole.up.y - first.y);
    hidden.seen(seen, [&](const Edges& e) {
        const float u = first.u + (e.left - first.x) * across, v = first.v + (e.bottom - first.y) * up;
        Piece& part = next();
        part = whole;
        part.first = {e.left, e.bottom, u, v};
        part.across = {e.right, e.bottom, first.u + (e.right - first.x) * across, v};
        part.up = {e.left, e.top, u, first.v + (e.top - first.y) * up};
    });
}

// ---- batches

Painter::Piece& Painter::next() {
    if (used == pieces.size()) pieces.insert(pieces.begin(), pieces.size() + 1024, {});
    return pieces[pieces.size() - ++used];
}

/// What follows is drawn from this texture, or from none. False while it isn't there.
bool Painter::turnTo(Texture* texture) {
    if (texture == latest.texture) return latest.there;
    latest = {texture};
    if (!texture) return true;
    latest.there = texture->onGpu || bring(*texture);
    lacks += !latest.there;
    latest.tile.page = 0;
    if (auto* const onGpu = texture->onGpu.get()) {
        onGpu->seen = Texture::turn;
        latest.tile = onGpu->tiles.front();
        if (onGpu->tiles.size() > 1) latest.tiled = onGpu;
    }
    return latest.there;
}

Painter::Piece& Painter::add(Look look, const Rect& pixels, const Rect& box, const Transform& world, uint32_t bottom,
                             uint32_t top) {
    const auto [x, y] = world({box.x, box.y}) - corner;
    const float left = latest.tile.x + pixels.x, above = latest.tile.y + pixels.y, right = left + pixels.width,
                below = above + pixels.height;
    Piece& piece = next();
    piece.first = {x, y, left, below};
    piece.across = {x + world.a * box.width, y + world.b * box.width, right, below};
    piece.up = {x + world.c * box.height, y + world.d * box.height, left, above};
    piece.colours[0] = piece.colours[1] = bottom;
    piece.colours[2] = top;
    piece.kind = latest.tile.page | (look == Look::grey ? greyKind : 0);
    return piece;
}

void Painter::put(const Spot& spot, Look look, const Rect& pixels, const Rect& box, const Transform& world,
                  uint32_t bottom, uint32_t top) {
    if (latest.tiled) return putTiles(look, pixels, box, world, bottom, top);
    const auto& [whole, seen] = spot;
    const Piece& piece = add(look, pixels, box, world, bottom, top);
    const bool sticksOut = clips.size() > 1 && seen != whole, large = hidden.any() && seen.area() > worthIt;
    if (!sticksOut && !large) return;
    if (world.b == 0 && world.c == 0 && bottom == top) {
        used--;
        takeApart(Piece(piece), seen);
    } else if (sticksOut) {
        used--;
        cut(Piece(piece), clips.back());
    }
}

void Painter::quad(Texture* texture, Look look, const Rect& pixels, const Rect& box, const Transform& world,
                   uint32_t bottom, uint32_t top) {
    if (Spot spot; find(box, world, spot, texture) && turnTo(texture)) put(spot, look, pixels, box, world, bottom, top);
}

/// A large picture stands in tiles: puts those that are seen.
void Painter::putTiles(Look look, const Rect& pixels, const Rect& box, const Transform& world, uint32_t bottom,
                       uint32_t top) {
    const auto* const onGpu = std::exchange(latest.tiled, nullptr);
    const auto width = float(onGpu->tileWidth), height = float(onGpu->tileHeight);
    const int columns = onGpu->columns, rows = int(onGpu->tiles.size()) / columns;
    const float right = pixels.x + pixels.width, below = pixels.y + pixels.height, across = box.width / pixels.width,
                up = box.height / pixels.height;
    for (int row = 0; row < rows; row++) {
        const float high = std::clamp(float(row) * height, pixels.y, below),
                    low = std::clamp(float(row + 1) * height, pixels.y, below);
        for (int column = 0; column < columns; column++) {
            const float from = std::clamp(float(column) * width, pixels.x, right),
                        to = std::clamp(float(column + 1) * width, pixels.x, right);
            const Rect part{box.x + (from - pixels.x) * across, box.y + (below - low) * up, (to - from) * across,
                            (low - high) * up};
            latest.tile = onGpu->tiles[size_t(row * columns + column)];
            if (Spot spot; from < to && high < low && find(part, world, spot))
                put(spot, look, {from, high, to - from, low - high}, part, world, bottom, top);
        }
    }
    latest.tiled = onGpu;
}

void Painter::begin(const Rect& area, float pixelsPerPoint) {
    fineness = pixelsPerPoint;
    corner = {area.x, area.y};
    clips.assign(1, {0, 0, area.width, area.height});
    hidden.begin({area.width, area.height});
    used = 0;
    latest = {};
    lacks = 0;
    readsHidden = false;
    Texture::turn++;
}

void Painter::finish() {
    if (used > 0) send(std::span(pieces).last(used));
}

void BlindPainter::frame(const Node& root) {
    const Size screen = Stage::get().size();
    begin({0, 0, screen.width, screen.height}, 1);
    root.paint(*this, {}, {});
    finish();
}

} // namespace engine
