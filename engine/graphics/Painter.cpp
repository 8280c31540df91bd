#include "engine/graphics/Painter.h"

#include <array>
#include <bit>

#include "engine/core/Node.h"
#include "engine/core/Stage.h"
#include "engine/graphics/Texture.h"

namespace engine {

namespace {

constexpr float worthIt = 4000; // square points: less hides nothing, and isn't taken apart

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
    if (tint.a <= 0 || !find(box, world, spot)) return;
    const uint32_t colour = packed(tint, look);
    Texture* sheet = p.sheet.get();
    if ((p.stretch.width <= 0 && p.stretch.height <= 0) || p.size == Size{box.width, box.height}) {
        put(spot, sheet, look, p.onSheet, box, world, colour, colour);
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
        if (whole) {
            add(p.sheet, Look::plain, p.pixels, p.box, world, colour, colour);
        } else {
            quad(p.sheet, Look::plain, p.pixels, p.box, world, colour, colour);
        }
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
    const float x = world.a * box.x + world.c * box.y + world.tx, y = world.b * box.x + world.d * box.y + world.ty;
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
bool Painter::find(const Rect& box, const Transform& world, Spot& at) const {
    at = spot(box, world);
    return at.seen.left < at.seen.right && at.seen.bottom < at.seen.top && !hidden.hides(at.seen);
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

uint32_t Painter::kindOf(Texture* texture, Look look) {
    const uint32_t grey = look == Look::grey ? greyKind : 0;
    if (texture == latest) return latestKind | grey;
    latest = texture;
    latestKind = texture ? slotOf(*texture) : noTexture;
    return latestKind | grey;
}

uint32_t Painter::slotOf(Texture& texture) {
    const auto& known = batches.back().textures;
    auto slot = size_t(texture.slot);
    if (slot < known.size() && known[slot].get() == &texture) return uint32_t(slot);
    const auto found = std::find_if(known.begin(), known.end(), [&](const auto& t) { return t.get() == &texture; });
    slot = size_t(found - known.begin());
    if (found == known.end()) {
        const bool joins = known.empty() || (texture.isPage && known.front()->isPage && slot < texturesAtOnce);
        if (!joins) {
            nextBatch();
            slot = 0;
        }
        batches.back().textures.push_back(texture.shared_from_this());
    }
    texture.slot = int(slot);
    return uint32_t(slot);
}

Painter::Piece& Painter::add(Texture* texture, Look look, const Rect& pixels, const Rect& box, const Transform& world,
                             uint32_t bottom, uint32_t top) {
    const uint32_t kind = kindOf(texture, look);
    const float x = world.a * box.x + world.c * box.y + world.tx, y = world.b * box.x + world.d * box.y + world.ty,
                u = pixels.x + pixels.width, v = pixels.y + pixels.height;
    Piece& piece = next();
    piece.first = {x, y, pixels.x, v};
    piece.across = {x + world.a * box.width, y + world.b * box.width, u, v};
    piece.up = {x + world.c * box.height, y + world.d * box.height, pixels.x, pixels.y};
    piece.colours[0] = piece.colours[1] = bottom;
    piece.colours[2] = top;
    piece.kind = kind;
    return piece;
}

void Painter::put(const Spot& spot, Texture* texture, Look look, const Rect& pixels, const Rect& box,
                  const Transform& world, uint32_t bottom, uint32_t top) {
    const auto& [whole, seen] = spot;
    const Piece& piece = add(texture, look, pixels, box, world, bottom, top);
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
    if (Spot spot; find(box, world, spot)) put(spot, texture, look, pixels, box, world, bottom, top);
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
    hidden.begin(area);
    used = 0;
    batches.assign(1, {});
    latest = nullptr;
    latestKind = noTexture;
}

void Painter::finish() {
    nextBatch();
    batches.pop_back();
    std::reverse(batches.begin(), batches.end());
    last = {int(batches.size()), int(used)};
    for (Batch& b : batches) b = {used - b.to, used - b.from, std::move(b.textures)};
    if (used > 0) send(batches, std::span(pieces).last(used));
    batches.clear();
}

void BlindPainter::frame(const Node& root) {
    begin(Stage::get().size(), 1);
    root.paint(*this, {}, {});
    finish();
}

} // namespace engine
