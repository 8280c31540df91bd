// Sets words in any script, with marks and joined letters as it wants them, and takes letters that a font lacks from
// another one. All lengths are for letters of size 1.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Geometry.h"

struct FT_FaceRec_;
struct hb_face_t;
struct hb_font_t;

namespace engine {

class Font {
public:
    /// Opens a font file, or gives the one that is open. Where it is missing or damaged: another one and a line in the
    /// log; null when there is none at all.
    static const Font* open(std::string_view file);
    /// Which fonts step in for a missing file or letter, the best ones first.
    static void setSpares(std::vector<std::string> files);
    /// Closes all: for tests.
    static void forget();

    struct Letter {
        const Font* font;
        unsigned shape; // its number in the font
        Point at;       // on the base line
    };
    struct Line {
        std::vector<Letter> letters;
        float width = 0;
    };
    /// Sets words that stand on one line.
    Line set(std::string_view words) const;
    /// Adds them to the letters of other lines. Gives their width.
    float set(std::string_view words, std::vector<Letter>& to) const;

    /// How far the letters reach above and below the base line, on which they stand.
    struct Reach {
        float above = 0, below = 0;
    };
    static Reach reach(const Letter&);

    float height = 1, base = 0; // of a line; of the base line above its bottom
    FT_FaceRec_* const face;    // to draw its letters from

    Font(hb_face_t*, FT_FaceRec_*); // takes both over
    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

private:
    /// Numbers, prices and times change all the time. Figures and the signs between them only stand side by side, each
    /// pair at its own distance: there is nothing else to shape.
    static constexpr unsigned firstFigure = ' ', figures = '@' - ' ' + 1;
    struct Figure {
        bool plain = false; // no rule of the font ever changes it
        unsigned shape = 0;
        float width = 0;                     // at the end of a line
        std::array<float, figures> toNext{}; // how far it is to the one that follows; 0: not measured yet
    };
    void prepareFigures();
    bool isFigures(std::string_view words) const;
    float setFigures(std::string_view words, std::vector<Letter>& to) const;
    mutable std::array<Figure, figures> figure;

    float shape(std::string_view words, std::vector<Letter>& to) const;
    bool has(unsigned character) const;
    const Font* withLetter(unsigned character) const;
    hb_font_t* const shaper;
};

} // namespace engine
