// Draws into the window or a texture. Neighbours in drawing order are sent together: a screen is a few draw calls.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Geometry.h"
#include "engine/graphics/Pictures.h"

namespace engine {

class Node;

enum class Look : uint8_t { plain, grey, glowing }; // glowing: adds its light to what lies below

class Painter {
public:
    virtual ~Painter() = default;

    /// Stretches a picture over a box of the node's own space.
    void picture(const Picture&, const Rect& box, const Transform& world, const Tint&, Look = Look::plain);
    /// A part of a picture, in pixels of the sheet: loading bars, letters.
    void part(const Texture&, const Rect& pixels, const Rect& box, const Transform& world, const Tint&,
              Look = Look::plain);
    void fill(const Rect& box, const Transform& world, const Tint&);
    /// A box whose colour runs from bottom to top.
    void gradient(const Rect& box, const Transform& world, const Tint& bottom, const Tint& top);

    /// Until popClip, nothing is drawn outside this box, nor outside those around it.
    void pushClip(const Rect& box, const Transform& world);
    void popClip();

    struct Corner {
        float x, y, u, v;
        uint32_t colour; // premultiplied RGBA
        uint32_t kind;   // which texture of the batch, and the look
    };
    struct Counts {
        int drawCalls = 0, quads = 0;
    };
    /// Of the last finished frame.
    Counts counts() const { return last; }

protected:
    static constexpr int texturesAtOnce = 8;
    struct Batch {
        std::vector<Corner> corners; // four a quad
        std::vector<const Texture*> textures;
        Rect clip; // in design points of the screen
        bool clipped = false;
    };
    /// Where the batches go: the graphics card, or nowhere at all.
    virtual void send(const Batch&) = 0;
    /// Sends what is left; the end of a frame.
    void finish();

private:
    void quad(const Texture*, const Rect& uv, const Rect& box, const Transform& world, const Tint&, const Tint& top,
              Look);
    void flush();
    Batch batch;
    std::vector<Rect> clips;
    Counts now, last;
};

/// Builds every batch and throws it away: measures our own share of drawing.
class BlindPainter : public Painter {
public:
    void frame(const Node& root);

private:
    void send(const Batch&) override {}
};

} // namespace engine
