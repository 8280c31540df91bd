/*
 * Opens fonts and turns words into letters with places on a base line. Each file gets a HarfBuzz
 * face, which shapes, and a FreeType face over the same bytes, which is drawn from. Opened fonts
 * and the list of spares are shared by all. Words made only of plain figures and signs take a
 * short way through remembered pair distances; others are cut into runs of one font and script and
 * shaped. The short way measures its pairs with that same shaping.
 */
#include "engine/graphics/Font.h"

#include <ft2build.h>
#include <hb-ot.h>
#include <hb.h>
#include FT_FREETYPE_H

#include <map>

#include "engine/core/Log.h"
#include "engine/files/Files.h"

namespace engine {

namespace {

struct Open {
    std::map<std::string, std::unique_ptr<Font>, std::less<>> fonts; // null: the file is no use
    std::vector<std::string> spares;
};
Open& all() {
    static Open one;
    return one;
}

FT_Library library() {
    static const FT_Library one = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return one;
}

/// A file on disk is only looked into where its letters are used; from a package it is read whole.
hb_blob_t* contents(const std::string& file) {
    // HarfBuzz answers a path it cannot open with an empty blob, not null, so the length decides
    // whether to go on to files::read().
    hb_blob_t* blob = hb_blob_create_from_file(files::find(file).c_str());
    if (hb_blob_get_length(blob) > 0) return blob;
    auto data = files::read(file);
    if (!data) return blob;
    hb_blob_destroy(blob);
    // The string moves to the heap before its address is taken, because a short string keeps its
    // bytes inside itself. The blob then owns it and deletes it through the callback.
    auto kept = std::make_unique<std::string>(std::move(*data));
    const char* bytes = kept->data();
    const auto length = unsigned(kept->size());
    return hb_blob_create(bytes, length, HB_MEMORY_MODE_READONLY, kept.release(),
                          [](void* all) { std::unique_ptr<std::string>(static_cast<std::string*>(all)); });
}

// FreeType does not copy the bytes it is given, so they must outlive its face. The blob holds
// them, the HarfBuzz face holds the blob, and the finished Font holds that face through its
// shaper.
std::unique_ptr<Font> read(const std::string& file) {
    hb_blob_t* blob = contents(file);
    unsigned length = 0;
    const char* data = hb_blob_get_data(blob, &length);
    hb_face_t* shapes = hb_face_create(blob, 0);
    hb_blob_destroy(blob); // the face keeps it
    FT_Face face = nullptr;
    // Bytes that are no font still give a HarfBuzz face, but one without glyphs, so the count is
    // the test for damage.
    if (hb_face_get_glyph_count(shapes) > 0 &&
        FT_New_Memory_Face(library(), reinterpret_cast<const FT_Byte*>(data), length, 0, &face) == 0) {
        if (FT_IS_SCALABLE(face)) return std::make_unique<Font>(shapes, face);
        FT_Done_Face(face);
    }
    hb_face_destroy(shapes);
    log(length > 0 ? "%s: not a font" : "%s: no such font", file.c_str());
    return nullptr;
}

// A failure is stored as null too, so a bad file is read and logged once and not at every text.
// The fonts lie behind unique_ptr, so their addresses stay as the map grows.
const Font* opened(std::string_view file) {
    const auto known = all().fonts.find(file);
    if (known != all().fonts.end()) return known->second.get();
    const std::string name(file);
    return all().fonts.emplace(name, read(name)).first->second.get();
}

/// Letters that are set together.
struct Run {
    size_t from, to;
    const Font* font;
    hb_script_t script;
};

// Line breaks and other control characters are dropped here. The buffer is only borrowed to decode
// UTF-8 and is emptied again for the shaping that follows.
std::vector<uint32_t> characters(hb_buffer_t* buffer, std::string_view words) {
    hb_buffer_add_utf8(buffer, words.data(), int(words.size()), 0, int(words.size()));
    unsigned count = 0;
    const auto* infos = hb_buffer_get_glyph_infos(buffer, &count);
    std::vector<uint32_t> list;
    for (unsigned i = 0; i < count; i++) {
        if (infos[i].codepoint >= ' ') list.push_back(infos[i].codepoint);
    }
    hb_buffer_clear_contents(buffer);
    return list;
}

} // namespace

const Font* Font::open(std::string_view file) {
    if (const auto* wanted = opened(file)) return wanted;
    for (const auto& spare : all().spares) {
        if (const auto* font = opened(spare)) return font;
    }
    // The last resort is whichever font is already open, the first by file name.
    for (const auto& [name, font] : all().fonts) {
        if (font) return font.get();
    }
    return nullptr;
}

void Font::setSpares(std::vector<std::string> files) {
    all().spares = std::move(files);
}

// This ends every Font that was handed out, also those that a Letter or a key in GlyphAtlas still
// points to, and it empties the list of spares.
void Font::forget() {
    all() = {};
}

Font::Font(hb_face_t* shapes, FT_FaceRec_* f) : face(f), shaper(hb_font_create(shapes)) {
    hb_face_destroy(shapes); // the shaper keeps it

    // Capitals and figures stand in the middle of their line, whatever room the font keeps above and below them: so
    // the words on a button lie in its middle in every language.
    const float unit = 1.f / float(std::max<int>(1, face->units_per_EM));
    // The room left over by a capital H is split evenly above and below. With 1000 units, ascender
    // 950, descender -250 and an H of 700, the height is 1.2 and the base (1.2 - 0.7) / 2 = 0.25.
    // A font without a usable H counts as 0.7.
    hb_codepoint_t capital = 0;
    hb_glyph_extents_t box{};
    const bool known = hb_font_get_nominal_glyph(shaper, 'H', &capital) &&
                       hb_font_get_glyph_extents(shaper, capital, &box) && box.y_bearing > 0;
    const float capitals = known ? float(box.y_bearing) * unit : 0.7f;
    height = std::clamp(float(face->ascender - face->descender) * unit, 0.5f, 3.f);
    base = (height - capitals) / 2;
    prepareFigures();
}

Font::~Font() {
    // The FreeType face goes first, since the bytes it reads are kept alive through the shaper.
    FT_Done_Face(face);
    hb_font_destroy(shaper);
}

bool Font::has(unsigned character) const {
    hb_codepoint_t shape = 0;
    return hb_font_get_nominal_glyph(shaper, character, &shape);
}

const Font* Font::withLetter(unsigned character) const {
    if (has(character)) return this;
    for (const auto& spare : all().spares) {
        if (const auto* font = opened(spare); font && font->has(character)) return font;
    }
    // When no spare has the letter either, this font stays and shows its sign for a missing glyph.
    return this;
}

// Collects the substitution rules of the listed features and the glyphs these take as input. A
// character whose glyph is among them may change beside others, so it is not plain and its words
// go through shape(). Kerning needs no check here, as pairs are measured.
void Font::prepareFigures() {
    hb_face_t* shapes = hb_font_get_face(shaper);
    constexpr hb_tag_t always[] = {HB_TAG('r', 'v', 'r', 'n'), HB_TAG('c', 'c', 'm', 'p'), HB_TAG('l', 'o', 'c', 'l'),
                                   HB_TAG('r', 'l', 'i', 'g'), HB_TAG('c', 'a', 'l', 't'), HB_TAG('c', 'l', 'i', 'g'),
                                   HB_TAG('l', 'i', 'g', 'a'), HB_TAG('r', 'c', 'l', 't'), HB_TAG_NONE};
    using Set = std::unique_ptr<hb_set_t, decltype(&hb_set_destroy)>;
    const Set rules(hb_set_create(), hb_set_destroy), changed(hb_set_create(), hb_set_destroy);
    hb_ot_layout_collect_lookups(shapes, HB_OT_TAG_GSUB, nullptr, nullptr, always, rules.get());
    for (hb_codepoint_t rule = HB_SET_VALUE_INVALID; hb_set_next(rules.get(), &rule);) {
        hb_ot_layout_lookup_collect_glyphs(shapes, HB_OT_TAG_GSUB, rule, nullptr, changed.get(), nullptr, nullptr);
    }
    for (unsigned i = 0; i < figures; i++) {
        Figure& f = figure[i];
        f.plain = hb_font_get_nominal_glyph(shaper, firstFigure + i, &f.shape) && !hb_set_has(changed.get(), f.shape);
    }
}

// The subtraction is unsigned: a line break, 10 - 32, wraps to a huge number and fails the range
// test, as does 'A' with 65 - 32 = 33. No words at all pass and get width 0.
bool Font::isFigures(std::string_view words) const {
    return std::all_of(words.begin(), words.end(), [this](char c) {
        const auto number = unsigned(uint8_t(c)) - firstFigure;
        return number < figures && figure[number].plain;
    });
}

// For "10" the '1' advances by its distance to '0', and the '0' by its width at the end of a line.
// Each value is measured at first use and kept in the mutable table, so this const method writes.
// Callers must have checked isFigures(), as the characters index the table directly.
float Font::setFigures(std::string_view words, std::vector<Letter>& to) const {
    float width = 0;
    for (size_t i = 0; i < words.size(); i++) {
        const bool last = i + 1 == words.size();
        Figure& f = figure[unsigned(words[i]) - firstFigure];
        to.push_back({this, f.shape, {width, 0}});
        float& next = last ? f.width : f.toNext[unsigned(words[i + 1]) - firstFigure];
        if (next == 0) {
            std::vector<Letter> pair;
            const float both = shape(words.substr(i, 2), pair);
            // Where the second letter of the pair begins is the distance, kerning included.
            next = last ? both : pair.back().at.x;
        }
        width += next;
    }
    return width;
}

Font::Line Font::set(std::string_view words) const {
    Line line;
    line.width = set(words, line.letters);
    return line;
}

float Font::set(std::string_view words, std::vector<Letter>& to) const {
    return isFigures(words) ? setFigures(words, to) : shape(words, to);
}

Font::Reach Font::reach(const Letter& letter) {
    hb_glyph_extents_t ink{};
    hb_font_get_glyph_extents(letter.font->shaper, letter.shape, &ink);
    const float unit = 1.f / float(std::max<int>(1, letter.font->face->units_per_EM));
    // HarfBuzz measures ink downwards from its top, so the height is negative. With 1000 units, a
    // bearing of 700 and a height of -900 give 0.7 above and 0.2 below.
    return {float(ink.y_bearing) * unit, -float(ink.y_bearing + ink.height) * unit};
}

float Font::shape(std::string_view words, std::vector<Letter>& to) const {
    const std::unique_ptr<hb_buffer_t, decltype(&hb_buffer_destroy)> buffer(hb_buffer_create(), hb_buffer_destroy);
    const auto text = characters(buffer.get(), words);
    hb_unicode_funcs_t* unicode = hb_unicode_funcs_get_default();

    std::vector<Run> runs;
    for (size_t i = 0; i < text.size(); i++) {
        Run next{i, i + 1, this, hb_unicode_script(unicode, text[i])};
        const bool shared = next.script == HB_SCRIPT_COMMON || next.script == HB_SCRIPT_INHERITED;
        Run* last = runs.empty() ? nullptr : &runs.back();
        // Blanks and marks go with the letters before them, whatever their script.
        next.font = last && shared && last->font->has(text[i]) ? last->font : withLetter(text[i]);
        // A run that so far has only common signs takes the script of the first real letter: an
        // opening bracket before a Cyrillic word is shaped with it. A Latin run followed by a
        // Cyrillic letter ends.
        const bool joins = last && last->font == next.font &&
                           (shared || last->script == next.script || last->script == HB_SCRIPT_COMMON);
        if (!joins) {
            runs.push_back(next);
            continue;
        }
        last->to = next.to;
        if (!shared) last->script = next.script;
    }

    float width = 0;
    for (const Run& run : runs) {
        hb_buffer_clear_contents(buffer.get());
        // The whole text goes along as context, so letters at the edge of a run can still join as
        // their neighbours demand.
        hb_buffer_add_utf32(buffer.get(), text.data(), int(text.size()), unsigned(run.from), int(run.to - run.from));
        hb_buffer_set_script(buffer.get(), run.script);
        // Clearing the buffer also wiped its script, so that is set anew for each run; the guess
        // then only fills in direction and language.
        hb_buffer_guess_segment_properties(buffer.get());
        hb_shape(run.font->shaper, buffer.get(), nullptr, 0);
        unsigned count = 0;
        const auto* shapes = hb_buffer_get_glyph_infos(buffer.get(), &count);
        const auto* places = hb_buffer_get_glyph_positions(buffer.get(), &count);
        const float unit = 1.f / float(std::max<int>(1, run.font->face->units_per_EM));
        for (unsigned i = 0; i < count; i++) {
            const Point shift{float(places[i].x_offset) * unit, float(places[i].y_offset) * unit};
            // The offset moves this one letter, as for a mark above another; only the advance
            // moves the ones after it.
            to.push_back({run.font, shapes[i].codepoint, Point{width, 0} + shift});
            width += float(places[i].x_advance) * unit;
        }
        // The blank half of a Chinese comma or full stop at the end would push its line aside.
        hb_glyph_extents_t ink{};
        if (&run == &runs.back() && count > 0 &&
            hb_font_get_glyph_extents(run.font->shaper, shapes[count - 1].codepoint, &ink)) {
            // With 1000 units, an advance of 1000 and ink from 80 to 280 leave 0.72 blank, and the
            // line becomes that much narrower. A space has no ink and keeps its width.
            const float blank = float(places[count - 1].x_advance - ink.x_bearing - ink.width) * unit;
            if (ink.width > 0 && blank > 0.3f) width -= blank;
        }
    }
    return width;
}

} // namespace engine
