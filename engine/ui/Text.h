// Words on the screen, in any script, with a colour and an outline. Measured at once, drawn when seen, and always as
// sharp as the screen allows.
#pragma once

#include "engine/core/Node.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Pictures.h"

namespace engine {

enum class Align : uint8_t { left, middle, right };

class Text : public Node {
public:
    Text();
    bool init() override { return true; }
    bool init(std::string_view words, std::string_view font, float height);

    /// Line breaks count. The size becomes that of the words.
    void setString(std::string_view words);
    const std::string& string() const { return words; }
    void setFont(std::string_view file);
    const std::string& font() const { return file; }
    void setFontSize(float points);
    float fontSize() const { return points; }
    void setAlign(Align);
    void setOutline(Colour, float width); // a width of 0: none
    /// The colour of the letters; Node::setColour tints letters and outline alike.
    void setTextColour(Colour c) { letters = c; }
    float outline() const { return edge; }

    /// How far the letters reach above and below the middle of the node, with their outlines, as they are drawn.
    Font::Reach reach() const;
    /// Moves the words up on their node.
    void setLift(float up) { lift = up; }

    /// Free for the game: writes what it says anew, as in another language.
    std::function<void()> rewrite;

    void draw(Painter&, const Transform& world, const Tint&) const override;

private:
    void measure();
    void place(float pixelsPerPoint) const;

    std::string words, file;
    float points = 30, edge = 0, lift = 0;
    Colour letters, edgeColour{0, 0, 0};
    Align align = Align::middle;

    std::vector<Font::Letter> set;                       // on this node
    mutable std::vector<SheetPart> pictures;             // the outlines first
    mutable std::vector<std::shared_ptr<Texture>> pages; // that they stand on
    mutable size_t outlines = 0;
    mutable Rect around;     // the pictures
    mutable float drawn = 0; // pixels a point; 0: not drawn yet
    mutable Transform seen;
};

/// Words made of pictures, one a letter: numbers that glitter. The font is a name before the letters' numbers,
/// "fonts/gold_" for "fonts/gold_55.png", which is a 7; letters without a picture are left out, and logged.
class PictureText : public Node {
public:
    PictureText();
    bool init() override { return true; }
    bool init(std::string_view words, std::string_view font);
    void setString(std::string_view words);
    const std::string& string() const { return words; }
    void setFont(std::string_view font);
    void draw(Painter&, const Transform& world, const Tint&) const override;

private:
    void measure();
    std::string words, font;
    std::vector<PicturePtr> letters;
};

} // namespace engine
