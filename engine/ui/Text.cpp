#include "engine/ui/Text.h"

#include "engine/core/Log.h"
#include "engine/graphics/LetterPages.h"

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
    drawnSize = 0;
    const Font* shapes = words.empty() ? nullptr : Font::open(file);
    if (!shapes) return setSize({});

    // Each line begins, lies in the middle or ends at 0, below the one before it, until the size of all is known.
    const float lineHeight = shapes->height * points, sides[] = {0, 0.5f, 1}, side = sides[size_t(align)];
    float width = 0, down = 0;
    for (size_t from = 0; from <= words.size(); down += lineHeight) {
        const size_t to = std::min(words.find('\n', from), words.size());
        auto line = std::string_view(words).substr(from, to - from);
        while (to < words.size() && line.ends_with(' ')) line.remove_suffix(1); // the blank at which a line was broken
        const Font::Line one = shapes->set(line);
        for (const auto& l : one.letters) {
            set.push_back({l.font, l.shape, Point{l.at.x - one.width * side, l.at.y} * points - Point{0, down}});
        }
        width = std::max(width, one.width);
        from = to + 1;
    }
    const Point first{edge + width * side * points, edge + down - lineHeight + shapes->base * points};
    for (auto& letter : set) letter.at += first;
    setSize({width * points + 2 * edge, down + 2 * edge});
}

/// Takes the letters' pictures, this many pixels high, and puts them where the letters stand.
void Text::place(int size) const {
    pictures.clear();
    pages.clear();
    const float perPoint = float(std::min(size, LetterPages::largest)) / points, perPixel = 1 / perPoint;
    const auto add = [&](float thicker) {
        for (const auto& letter : set) {
            const DrawnLetter drawn = LetterPages::get().find(letter, size, thicker * perPoint);
            if (!drawn.page) continue;
            if (pages.empty() || pages.back().get() != drawn.page) pages.push_back(drawn.page->shared_from_this());
            const Point from = letter.at + drawn.from * perPixel;
            pictures.push_back({drawn.page,
                                drawn.pixels,
                                {from.x, from.y, drawn.pixels.width * perPixel, drawn.pixels.height * perPixel}});
        }
    };
    if (edge > 0) add(edge);
    outlines = pictures.size();
    add(0);
    drawnSize = size;
}

void Text::draw(Painter& painter, const Transform& world, const Tint& tint) const {
    if (set.empty()) return;
    // Letters on the move are only stretched. Once they rest they are drawn anew in their exact size, pixel on pixel.
    const float fineness = painter.pixelsPerPoint();
    const bool first = drawnSize == 0, rests = first || world == seen;
    const int size = std::max(1, int(std::lround(points * fineness * Point{world.c, world.d}.length())));
    if (first) place(std::max(1, int(std::lround(points * fineness))));
    if (rests && !first && size != drawnSize) place(size);
    seen = world;
    const bool sharp = rests && size == drawnSize && world.b == 0 && world.c == 0;
    const auto onPixels = [&](float own, float scale, float shift) {
        return (std::round((own * scale + shift) * fineness) / fineness - shift) / scale;
    };

    // While the whole fades, the outline goes first, or it would darken the letters above it.
    Tint below = tint.under(edgeColour, 255), above = tint.under(letters, 255);
    below.a *= below.a;
    for (size_t i = pictures.size(); i-- > 0;) {
        const auto& [page, pixels, exact] = pictures[i];
        Rect box = exact;
        if (sharp) {
            box.x = onPixels(exact.x, world.a, world.tx);
            box.y = onPixels(exact.y, world.d, world.ty);
        }
        painter.part(*page, pixels, box, world, i < outlines ? below : above);
    }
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
        const std::string name = font + words.substr(i, next - i) + ".png";
        i = next;
        if (!pictures::exists(name)) {
            log("%s: no such letter", name.c_str());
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
