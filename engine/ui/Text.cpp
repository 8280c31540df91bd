#include "engine/ui/Text.h"

#include "engine/core/Log.h"
#include "engine/graphics/GlyphAtlas.h"
#include "engine/graphics/Painter.h"

namespace engine {

Text::Text() {
    setAnchor({0.5f, 0.5f});
}

bool Text::init(std::string_view w, std::string_view font, float height) {
    words = w;
    file = font;
    points = height;
    measure();
    return true;
}

void Text::setString(std::string_view w) {
    if (w == words) return;
    words = w;
    measure();
}

void Text::setFont(std::string_view f) {
    if (f == file) return;
    file = f;
    measure();
}

void Text::setFontSize(float p) {
    if (p == points) return;
    points = p;
    measure();
}

void Text::setAlign(Align a) {
    if (a == align) return;
    align = a;
    measure();
}

void Text::setOutline(Colour colour, float width) {
    edgeColour = colour;
    if (width == edge) return;
    edge = width;
    measure();
}

void Text::measure() {
    set.clear();
    drawn = 0;
    const Font* shapes = words.empty() ? nullptr : Font::open(file);
    if (!shapes) return setSize({});

    // Each line begins, lies in the middle or ends at 0, below the one before it, until the size of all is known.
    const float lineHeight = shapes->height * points, sides[] = {0, 0.5f, 1}, side = sides[size_t(align)];
    float width = 0, down = 0;
    for (size_t from = 0; from <= words.size(); down += lineHeight) {
        const size_t to = std::min(words.find('\n', from), words.size()), first = set.size();
        auto line = std::string_view(words).substr(from, to - from);
        while (to < words.size() && line.ends_with(' ')) line.remove_suffix(1); // the blank at which a line was broken
        const float length = shapes->set(line, set);
        for (size_t i = first; i < set.size(); i++) {
            set[i].at = Point{set[i].at.x - length * side, set[i].at.y} * points - Point{0, down};
        }
        width = std::max(width, length);
        from = to + 1;
    }
    const Point first{edge + width * side * points, edge + down - lineHeight + shapes->base * points};
    for (auto& letter : set) letter.at += first;
    setSize({width * points + 2 * edge, down + 2 * edge});
}

Font::Reach Text::reach() const {
    const float middle = size().height / 2 - lift;
    Font::Reach all{-1e9f, -1e9f};
    for (const auto& letter : set) {
        const Font::Reach own = Font::reach(letter);
        all.above = std::max(all.above, letter.at.y + own.above * points + edge - middle);
        all.below = std::max(all.below, own.below * points - letter.at.y + edge + middle);
    }
    return all;
}

namespace {
/// The nearest whole number: numbers this large have no room for more. std::round is slow.
float whole(float number) {
    constexpr float large = 3 << 22;
    return number + large - large;
}
} // namespace

/// Takes the letters' pictures for a screen this fine and puts them on whole pixels.
void Text::place(float pixelsPerPoint) const {
    const int size = std::max(1, int(points * pixelsPerPoint + 0.5f)), most = GlyphAtlas::largest;
    const float perPoint = size <= most ? pixelsPerPoint : float(most) / points, perPixel = 1 / perPoint;
    pictures.clear();
    size_t held = 0;
    Edges all{1e9f, 1e9f, -1e9f, -1e9f};
    const auto add = [&](float thicker) {
        const int thick = int(thicker * perPoint * GlyphAtlas::fine + 0.5f);
        for (const auto& letter : set) {
            const DrawnLetter& one = GlyphAtlas::get().find(letter, std::min(size, most), thick);
            if (!one.page) continue;
            if (held == 0 || pages[held - 1].get() != one.page) {
                if (held == pages.size()) pages.emplace_back();
                if (pages[held].get() != one.page) pages[held] = one.page->shared_from_this();
                held++;
            }
            const Rect box{whole(letter.at.x * perPoint + one.from.x) * perPixel,
                           whole(letter.at.y * perPoint + one.from.y) * perPixel, one.pixels.width * perPixel,
                           one.pixels.height * perPixel};
            pictures.push_back({one.page, one.pixels, box});
            all = {std::min(all.left, box.x), std::min(all.bottom, box.y), std::max(all.right, box.x + box.width),
                   std::max(all.top, box.y + box.height)};
        }
    };
    if (edge > 0) add(edge);
    outlines = pictures.size();
    add(0);
    pages.resize(held);
    around = {all.left, all.bottom, all.right - all.left, all.top - all.bottom};
    drawn = pixelsPerPoint;
}

void Text::draw(Painter& painter, const Transform& node, const Tint& tint) const {
    Transform world = node;
    if (lift != 0) world.tx += lift * node.c, world.ty += lift * node.d;
    // Letters on the move are only stretched. Once they rest they are drawn anew in their exact size, pixel on pixel.
    const float fineness = painter.pixelsPerPoint(), exact = fineness * Point{world.c, world.d}.length();
    if (set.empty() || exact == 0) return;
    const bool first = drawn == 0, rests = first || world == seen;
    if (first) place(fineness);
    if (rests && !first && exact != drawn) place(exact);
    seen = world;
    Transform at = world;
    if (rests && exact == drawn && world.b == 0 && world.c == 0) {
        at.tx = whole(world.tx * fineness) / fineness;
        at.ty = whole(world.ty * fineness) / fineness;
    }

    // While the whole fades, the outline goes first, or it would darken the letters above it.
    Tint below = tint.under(tint.off ? edgeColour.grey() : edgeColour, 255);
    below.a *= below.a;
    const std::span all(pictures);
    painter.parts(all.subspan(outlines), around, at, tint.under(letters, 255));
    if (outlines > 0) painter.parts(all.first(outlines), around, at, below);
}

// ---- words made of pictures

PictureText::PictureText() {
    setAnchor({0.5f, 0.5f});
}

bool PictureText::init(std::string_view w, std::string_view f) {
    words = w;
    font = f;
    measure();
    return true;
}

void PictureText::setString(std::string_view w) {
    if (w == words) return;
    words = w;
    measure();
}

void PictureText::setFont(std::string_view f) {
    if (f == font) return;
    font = f;
    measure();
}

void PictureText::measure() {
    letters.clear();
    Size size;
    for (size_t i = 0; i < words.size();) {
        size_t next = i + 1;
        while (next < words.size() && (words[next] & 0xc0) == 0x80) next++; // the rest of a letter in UTF-8
        const std::string letter = words.substr(i, next - i), name = font + std::to_string(letter[0]) + ".png";
        i = next;
        if (!pictures::exists(name)) {
            log("%s%s: no such letter", font.c_str(), letter.c_str());
            continue;
        }
        letters.push_back(pictures::find(name));
        size.width += letters.back()->size.width;
        size.height = std::max(size.height, letters.back()->size.height);
    }
    setSize(size);
}

void PictureText::draw(Painter& painter, const Transform& world, const Tint& tint) const {
    float x = 0;
    for (const auto& l : letters) {
        painter.picture(*l, {x, (size().height - l->size.height) / 2, l->size.width, l->size.height}, world, tint);
        x += l->size.width;
    }
}

} // namespace engine
