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
    const Rect solid = colour >> 24 == 255 ? p.solid() : Rect{};
    if ((p.stretch.width <= 0 && p.stretch.height <= 0) || p.size == Size{box.width, box.height}) {
        if (solid.width > 0) {
            const float x = box.width / p.onSheet.width, y = box.height / p.onSheet.height;
            cover({box.x + (solid.x - p.onSheet.x) * x,
                   box.y + (p.onSheet.y + p.onSheet.height - solid.y - solid.height) * y, solid.width * x,
                   solid.height * y},
                  world);
        }
        return quad(kindOf(p.sheet.get(), look), p.onSheet, box, world, colour, colour);
    }
    const Stretch across(p.onSheet.x, p.onSheet.width, box.x, box.width, p.stretch.width,
                         p.onSheet.width / p.size.width);
    // The sheet runs down and the box up, but both edges are alike.
    const Stretch upright(p.onSheet.y, p.onSheet.height, 0, box.height, p.stretch.height,
                          p.onSheet.height / p.size.height);
    if (solid.width > 0) {
        const float left = across.placeOf(solid.x), top = upright.placeOf(solid.y);
        const float height = upright.placeOf(solid.y + solid.height) - top;
        cover({left, box.y + box.height - top - height, across.placeOf(solid.x + solid.width) - left, height}, world);
    }
    const uint32_t kind = kindOf(p.sheet.get(), look);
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
    if (bottom.a <= 0 && top.a <= 0) return;
    if (bottom.a >= 1 && top.a >= 1) cover({box.x + 1, box.y + 1, box.width - 2, box.height - 2}, world);
    quad(kindOf(nullptr, Look::plain), {}, box, world, packed(bottom), packed(top));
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
void Painter::cut(const Corner* quad, const Edges& clip) {
    // Each of the four edges adds one corner, or a few where rounding has bent a straight line.
    std::array<Corner, 20> shape, next;
    size_t count = 4;
    std::copy_n(quad, count, shape.begin());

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
            if (a >= 0) next[stay++] = from;
            if ((a >= 0) != (b >= 0)) next[stay++] = between(from, to, a / (a - b));
        }
        count = stay;
        shape = next;
    };
    cutAt([&](const Corner& c) { return c.x - clip.left; });
    cutAt([&](const Corner& c) { return clip.right - c.x; });
    cutAt([&](const Corner& c) { return c.y - clip.bottom; });
    cutAt([&](const Corner& c) { return clip.top - c.y; });

    // A fan of quads around the first corner; the last one may be a triangle.
    for (size_t i = 1; i + 1 < count; i += 2) {
        for (const size_t corner : {size_t(0), i, i + 1, std::min(i + 2, count - 1)}) {
            corners[used++] = shape[corner];
        }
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
    if (world.b != 0 || world.c != 0 || !(std::abs(width * height) > large) || used == 0) return;
    constexpr float hair = 0.1f; // rounding may end a cut picture that much earlier
    const Point a = world({box.x, box.y});
    const Edges& clip = clips.back();
    covers.push_back({{std::max(clip.left + hair, a.x + std::min(0.f, width)),
                       std::max(clip.bottom + hair, a.y + std::min(0.f, height)),
                       std::min(clip.right - hair, a.x + std::max(0.f, width)),
                       std::min(clip.top - hair, a.y + std::max(0.f, height))},
                      used});
}

/// Goes from front to back and keeps what isn't covered yet.
void Painter::leaveOutHidden() {
    cellsAcross = int(std::ceil(clips.front().right / cell));
    cellsUp = int(std::ceil(clips.front().top / cell));
    covered.assign(size_t((cellsAcross + strip - 1) / strip * cellsUp), 0);
    kept = 0;
    for (size_t b = batches.size(); b-- > 0;) {
        Batch& batch = batches[b];
        const size_t inFront = kept;
        for (size_t end = batch.to; end > batch.from; end -= 4) {
            for (; !covers.empty() && covers.back().hides >= end; covers.pop_back()) {
                const Edges& c = covers.back().box;
                const int left = int(std::ceil(c.left / cell)), right = int(c.right / cell);
                const int bottom = int(std::ceil(c.bottom / cell)), top = int(c.top / cell);
                for (int s = left / strip; s * strip < right; s++) {
                    const uint64_t hidden = cells(s, left, right);
                    for (int y = bottom; y < top; y++) covered[size_t(s * cellsUp + y)] |= hidden;
                }
            }
            keepSeen(&corners[end - 4]);
        }
        batch.from = kept;
        batch.to = inFront;
    }
    for (Batch& batch : batches) batch = {kept - batch.from, kept - batch.to, std::move(batch.textures)};
}

void Painter::keepSeen(const Corner* c) {
    const float left = std::min({c[0].x, c[1].x, c[2].x, c[3].x}), right = std::max({c[0].x, c[1].x, c[2].x, c[3].x}),
                bottom = std::min({c[0].y, c[1].y, c[2].y, c[3].y}), top = std::max({c[0].y, c[1].y, c[2].y, c[3].y});
    const int firstX = std::max(0, int(left / cell)), endX = std::min(cellsAcross, int(right / cell) + 1),
              firstY = std::max(0, int(bottom / cell)), endY = std::min(cellsUp, int(top / cell) + 1);
    const auto allCells = [&](uint64_t is) { // 0: open, all bits: covered
        for (int s = firstX / strip; s * strip < endX; s++) {
            const uint64_t* rows = &covered[size_t(s * cellsUp)];
            uint64_t other = 0;
            for (int y = firstY; y < endY; y++) other |= rows[y] ^ is;
            if (other & cells(s, firstX, endX)) return false;
        }
        return true;
    };
    if (allCells(~uint64_t(0))) return;
    if ((right - left) * (top - bottom) < large || c[0].colour != c[2].colour || c[0].x != c[3].x ||
        c[1].x != c[2].x || c[0].y != c[1].y || c[2].y != c[3].y || allCells(0)) {
        return keep(c, {left, bottom, right, top});
    }
    const auto edge = [](int at, int first, int end, float from, float to) {
        return at == first ? from : at == end ? to : float(at * cell);
    };
    for (int s = firstX / strip; s * strip < endX; s++) {
        const uint64_t *rows = &covered[size_t(s * cellsUp)], own = cells(s, firstX, endX);
        for (int y = firstY, next; y < endY; y = next) { // rows in which the same cells are seen stay together
            uint64_t open = own & ~rows[y];
            for (next = y + 1; next < endY && (own & ~rows[next]) == open;) next++;
            while (open) {
                const int from = std::countr_zero(open), to = from + std::countr_one(open >> from);
                open &= ~cells(0, from, to);
                keep(c, {edge(s * strip + from, firstX, endX, left, right), edge(y, firstY, endY, bottom, top),
                         edge(s * strip + to, firstX, endX, left, right), edge(next, firstY, endY, bottom, top)});
            }
        }
    }
}

/// A part of an upright picture, or all of any.
void Painter::keep(const Corner* whole, const Edges& part) {
    if (kept + 4 > seenCorners.size()) seenCorners.insert(seenCorners.begin(), kept + 4096, {});
    kept += 4;
    Corner* piece = std::to_address(seenCorners.end()) - kept;
    std::copy_n(whole, 4, piece);
    const Corner &a = whole[0], &b = whole[2];
    const auto cut = [&](float Corner::*place, float Corner::*pixel, float low, float high) {
        const float from = std::min(a.*place, b.*place), to = std::max(a.*place, b.*place);
        if (low <= from && high >= to) return;
        for (int i = 0; i < 4; i++) {
            const float at = piece[i].*place == from ? low : high;
            piece[i].*place = at;
            piece[i].*pixel = a.*pixel + (b.*pixel - a.*pixel) * ((at - a.*place) / (b.*place - a.*place));
        }
    };
    cut(&Corner::x, &Corner::u, part.left, part.right);
    cut(&Corner::y, &Corner::v, part.bottom, part.top);
}

// ---- batches

uint32_t Painter::kindOf(Texture* texture, Look look) {
    constexpr size_t room = 128 * 4; // for all quads of one picture, stretched and cut
    if (used + room > corners.size()) corners.resize((used + room) * 2);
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
    Corner* next = &corners[used];
    next[0] = {origin.x, origin.y, pixels.x, v, bottom, kind};
    next[1] = {origin.x + across.x, origin.y + across.y, u, v, bottom, kind};
    next[2] = {origin.x + across.x + up.x, origin.y + across.y + up.y, u, pixels.y, top, kind};
    next[3] = {origin.x + up.x, origin.y + up.y, pixels.x, pixels.y, top, kind};
    const bool sticksOut = left < clip.left || right > clip.right || low < clip.bottom || high > clip.top;
    if (sticksOut && clips.size() > 1) {
        cut(next, clip);
    } else {
        used += 4;
    }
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
    covers.clear();
    used = 0;
    batches.assign(1, {});
}

void Painter::finish() {
    nextBatch();
    batches.pop_back();
    std::span<const Corner> seen(corners.data(), used);
    if (!covers.empty()) {
        leaveOutHidden();
        seen = std::span(seenCorners).last(kept);
    }
    std::erase_if(batches, [](const Batch& b) { return b.from == b.to; });
    last = {0, int(seen.size() / 4)};
    for (const Batch& b : batches) last.drawCalls += int((b.to - b.from - 1) / (quadsAtOnce * 4)) + 1;
    if (!seen.empty()) send(batches, seen);
    batches.clear();
}

void BlindPainter::frame(const Node& root) {
    begin(Stage::get().size(), 1);
    root.paint(*this, {}, {});
    finish();
}

} // namespace engine
