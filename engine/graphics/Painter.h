// Draws into the window or a texture. All that is seen goes to the GPU at once, whatever pages its pictures stand on: a
// screen is a single draw call.
//
// Whatever lies in front is drawn first. So it is known what large solid pictures hide, and that costs nothing more: a
// phone's time goes into pixels.
//
// Widgets include Pictures.h instead, so that a change here compiles twenty files and not the whole game.
#pragma once

#include <array>
#include <memory>
#include <span>
#include <vector>

#include "engine/core/Geometry.h"
#include "engine/graphics/Cover.h"
#include "engine/graphics/OnGpu.h"
#include "engine/graphics/Pictures.h"

namespace engine {

class Node;
struct Pixels;

class Painter {
public:
    virtual ~Painter() = default;
    /// The one that draws the screen; none in tests of what needs no picture.
    static Painter* screen;

    /// Stretches a picture over a box of the node's own space.
    void picture(const Picture&, const Rect& box, const Transform& world, const Tint&, Look = Look::plain);
    /// A part of a sheet, in its pixels, y down: loading bars, letters.
    void part(Texture&, const Rect& pixels, const Rect& box, const Transform& world, const Tint&, Look = Look::plain);
    /// Small parts that stand close together, the front one last, and a box around them: the letters of a text.
    void parts(std::span<const SheetPart>, const Rect& around, const Transform& world, const Tint&);
    void fill(const Rect& box, const Transform& world, const Tint&);
    /// A box whose colour runs from bottom to top.
    void gradient(const Rect& box, const Transform& world, const Tint& bottom, const Tint& top);

    /// Until popClip, nothing is drawn outside this box, nor outside those around it. Of a turned box, the upright one
    /// around it counts.
    void pushClip(const Rect& box, const Transform& world);
    void popClip();
    /// Whether anything of this box is seen.
    bool sees(const Rect& box, const Transform& world);

    struct Corner {
        float x, y; // in the area that is drawn, in design points
        float u, v; // in pixels of the sheet
    };
    /// A part of a picture, however it is turned and slanted: the fourth corner follows from the others.
    struct Piece {
        Corner first, across, up;
        uint32_t colours[3]; // there: red, green, blue, alpha from the lowest byte on; premultiplied
        uint32_t kind;       // the page, plus what follows
    };
    static constexpr uint32_t mostPages = 32, noTexture = 32, greyKind = 64, triangleKind = 128;

    /// Pieces in the last finished frame, and pictures that it lacked.
    int count() const { return int(used); }
    int lacking() const { return lacks; }
    /// For the rest of this frame: what is hidden will soon be seen, and is read if the GPU lacks it.
    void readHidden() { readsHidden = true; }
    /// Whether the window shows more than the stage.
    bool showsMore() const { return corner != Point{}; }
    /// How fine the screen is: letters are drawn for it.
    float pixelsPerPoint() const { return fineness; }

    /// Draws a node into pixels of its own: `perPoint` of them for each point of the size, whose bottom left is the
    /// origin of the node's parent. Empty where nothing is ever drawn.
    virtual Pixels photograph(const Node&, Size, float perPoint);

    /// A picture will soon be drawn: it is read beside the game.
    virtual void ask(Texture&) {}
    /// Some that were asked for aren't there yet. Until they are, nothing is drawn in their place.
    virtual bool waits() const { return false; }

protected:
    /// Draws from a texture that the GPU doesn't have. False when it can't be there in this frame.
    virtual bool bring(Texture&) { return true; }
    /// Where a whole frame goes: the GPU, or nowhere at all.
    virtual void send(std::span<const Piece>) = 0;

    /// What lies outside this area, in design points, isn't drawn at all.
    void begin(const Rect& area, float pixelsPerPoint);
    /// Sends what is left; the end of a frame.
    void finish();

private:
    struct Spot { // on the screen
        Edges whole, seen;
    };
    Spot spot(const Rect& box, const Transform& world) const;
    bool find(const Rect& box, const Transform& world, Spot&, Texture* from = nullptr);
    Piece& add(Look, const Rect& pixels, const Rect& box, const Transform& world, uint32_t bottom, uint32_t top);
    void put(const Spot&, Look, const Rect& pixels, const Rect& box, const Transform& world, uint32_t bottom,
             uint32_t top);
    void quad(Texture*, Look, const Rect& pixels, const Rect& box, const Transform& world, uint32_t bottom,
              uint32_t top);
    void cut(const Piece&, const Edges&);
    void cover(const Rect& box, const Transform& world);
    void takeApart(const Piece&, const Edges& seen);
    Piece& next();
    bool turnTo(Texture*);
    void putTiles(Look, const Rect& pixels, const Rect& box, const Transform& world, uint32_t bottom, uint32_t top);

    std::vector<Piece> pieces; // filled from its end, as the front comes first
    size_t used = 0;           // of them
    int lacks = 0;
    struct {
        Texture* texture = nullptr;
        bool there = true;
        OnGpu::Tile tile{noTexture, 0, 0};
        const OnGpu* tiled = nullptr; // it has several
    } latest;                         // drawn from
    std::vector<Edges> clips;         // the first one is the whole area
    Point corner;                     // its bottom left: pieces, clips and what is hidden count from there

    Cover hidden;
    bool readsHidden = false;
    float fineness = 1;
};

/// Builds every batch and throws it away: measures our own share of drawing.
class BlindPainter : public Painter {
public:
    void frame(const Node& root);

private:
    void send(std::span<const Piece>) override {}
};

} // namespace engine
