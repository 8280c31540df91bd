/*
 * Draws letters with FreeType and packs them onto shared pages. A lookup tries a small table of
 * recent finds, then the map, and only then draws the letter and puts it on the first page with
 * room. The map and the table point to pages without holding them; the list of pages holds them,
 * as do the texts that use them. When nothing has room, pages held by nobody else are dropped
 * along with their letters before a new one is made.
 */
#include "engine/graphics/GlyphAtlas.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <cmath>
#include <cstring>

namespace engine {

namespace {

constexpr int pageSize = Texture::pageSize;
constexpr int fine = GlyphAtlas::fine; // as FreeType counts

struct Drawing {
    Pixels pixels; // empty for a blank
    int left = 0, top = 0;
};

/// Takes away the holes of a letter that such an edge fills: each would come back turned inside out.
void fillHoles(FT_Outline& letter, float edge) {
    const bool clockwise = FT_Outline_Get_Orientation(&letter) == FT_ORIENTATION_TRUETYPE;
    int from = 0, points = 0, contours = 0;
    for (int c = 0; c < letter.n_contours; c++) {
        const int first = from, last = letter.contours[c];
        from = last + 1;
        float area = 0, length = 0;
        for (int i = first; i <= last; i++) {
            const FT_Vector a = letter.points[i], b = letter.points[i == last ? first : i + 1];
            area += (float(a.x) * float(b.y) - float(b.x) * float(a.y)) / 2;
            length += std::hypot(float(b.x - a.x), float(b.y - a.y));
        }
        const bool hole = (area > 0) == clockwise;
        // Twice the area over the length is the radius of a round hole and half the side of a
        // square one. With an edge of 128, a square hole of side 200 goes, as 80000 <= 102400; one
        // of side 300 stays, as 180000 > 153600.
        if (hole && 2 * std::abs(area) <= edge * length) continue;
        // What is kept moves forward over what was left out. The write index never passes the read
        // index, so no point is lost.
        for (int i = first; i <= last; i++, points++) {
            letter.points[points] = letter.points[i];
            letter.tags[points] = letter.tags[i];
        }
        letter.contours[contours++] = short(points - 1);
    }
    letter.n_points = short(points);
    letter.n_contours = short(contours);
}

Drawing drawn(const Font& font, unsigned shape, int size, int edge) {
    const FT_Face face = font.face;
    FT_Set_Char_Size(face, 0, size * fine, 0, 0);
    FT_Glyph glyph = nullptr;
    if (FT_Load_Glyph(face, shape, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0 ||
        FT_Get_Glyph(face->glyph, &glyph) != 0) {
        return {};
    }
    if (edge > 0 && glyph->format == FT_GLYPH_FORMAT_OUTLINE) {
        // The glyph is a copy of what the face loaded, so its outline can be changed here.
        fillHoles(reinterpret_cast<FT_OutlineGlyph>(glyph)->outline, float(edge));
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(face->glyph->library, &stroker);
        FT_Stroker_Set(stroker, edge, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        // Only the outer border is kept, and it replaces the glyph: a filled letter, thicker by
        // the edge.
        FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
        FT_Stroker_Done(stroker);
    }
    Drawing made;
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        const auto* picture = reinterpret_cast<FT_BitmapGlyph>(glyph);
        const FT_Bitmap& rows = picture->bitmap;
        if (rows.width > 0 && rows.rows > 0 && rows.pixel_mode == FT_PIXEL_MODE_GRAY) {
            // A clear pixel all around lets the edges be smooth wherever the letter lands.
            made.pixels = Pixels(int(rows.width) + 2, int(rows.rows) + 2, 1);
            std::memset(made.pixels.bytes.get(), 0, made.pixels.size());
            for (int y = 0; y < int(rows.rows); y++) {
                // FreeType's rows lie pitch bytes apart, which may be more than their width, so
                // they are copied one by one.
                std::memcpy(made.pixels.at(1, y + 1), rows.buffer + y * rows.pitch, rows.width);
            }
            made.left = picture->left - 1;
            made.top = picture->top + 1;
        }
    }
    FT_Done_Glyph(glyph);
    return made;
}

Pixels emptyPage() {
    Pixels page(pageSize, pageSize, 1);
    std::memset(page.bytes.get(), 0, page.size());
    return page;
}

} // namespace

GlyphAtlas& GlyphAtlas::get() {
    static GlyphAtlas one;
    return one;
}

void GlyphAtlas::forget() {
    // The table points into the map and has to be emptied with it.
    recent = {};
    letters.clear();
    used.clear();
}

// The reference stays good while other letters are added, but not past the loss of its page or
// forget(). Letters that share a slot of the table only push each other out: shape 36 at size 20
// without edge takes (36 + 740) % 256 = 8.
const DrawnLetter& GlyphAtlas::find(const Font::Letter& letter, int size, int edge) {
    const Key key{letter.font, letter.shape, size, edge};
    Recent& near = recent[(letter.shape + unsigned(size) * 37 + unsigned(edge) * 101) % recent.size()];
    if (near.letter && near.key == key) return *near.letter;
    auto known = letters.find(key);
    if (known == letters.end()) known = letters.emplace(key, draw(key)).first;
    near = {key, &known->second};
    return known->second;
}

DrawnLetter GlyphAtlas::draw(const Key& key) {
    const Drawing made = drawn(*key.font, key.shape, key.size, key.edge);
    // Blanks and letters larger than a page get no page, and are remembered like the others so
    // that they are not drawn again.
    if (!made.pixels || made.pixels.width > pageSize || made.pixels.height > pageSize) return {};
    DrawnLetter letter = put(made.pixels);
    // FreeType counts the top upwards from the base line: a top of 15 and a height of 20 put the
    // bottom at -5.
    letter.from = {float(made.left), float(made.top - made.pixels.height)};
    return letter;
}

DrawnLetter GlyphAtlas::put(const Pixels& picture) {
    std::optional<Shelves::Place> at;
    const auto hasRoom = [&](const auto& page) {
        return (at = page->shelves.reserve(picture.width, picture.height)).has_value();
    };
    auto page = std::find_if(used.begin(), used.end(), hasRoom);
    if (page == used.end()) {
        // The order matters: the table points into the letters, and the letters are asked about
        // their pages, so the pages go last. A count of 1 means that only this list holds the
        // page.
        recent = {};
        std::erase_if(letters,
                      [](const auto& l) { return l.second.page && l.second.page->weak_from_this().use_count() == 1; });
        std::erase_if(used, [](const auto& p) { return p.use_count() == 1; });
        used.push_back(std::make_shared<Page>());
        page = used.end() - 1;
        // Called for its side effect: it sets the place that is read below.
        hasRoom(*page);
    }
    const auto [x, y] = *at;
    const auto target = (*page)->pixels();
    for (int row = 0; row < picture.height; row++) {
        std::memcpy(target->at(x, y + row), picture.at(0, row), size_t(picture.width));
    }
    (*page)->change(y, y + picture.height);
    return {page->get(), {float(x), float(y), float(picture.width), float(picture.height)}, {}};
}

GlyphAtlas::Page::Page() : KeptTexture(emptyPage()) {}

} // namespace engine
