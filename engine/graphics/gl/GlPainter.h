// Draws with OpenGL ES 3.0: into a window, or into none on SDL's offscreen driver, where the tests take their pictures.
// Lives on the thread that holds the context, and ends before it.
#pragma once

#include <array>
#include <string>

#include "engine/graphics/Painter.h"
#include "engine/graphics/Texture.h"

namespace engine {

class GlPainter : public Painter {
public:
    GlPainter();
    ~GlPainter() override;

    /// Draws what a window of so many pixels shows. The caller swaps the buffers.
    void frame(int width, int height);
    /// The same, while somebody plays: it waits for no picture, and leaves out those that are still being read. Only
    /// the first one comes as a whole.
    void quickFrame(int width, int height);
    /// What frame() has drawn last; ask before the buffers are swapped.
    Pixels read() const;
    bool savePng(const std::string& path) const { return read().savePng(path); }
    /// The phone has taken the context away, with all that was on the GPU, and given a new one.
    void renew();

    Pixels photograph(const Node&, Size, float perPoint) override;
    void ask(Texture&) override;
    bool waits() const override;

private:
    void prepare();
    void show(int width, int height);
    void draw(const Node*, const Rect& area, int width, int height);
    bool bring(Texture&) override;
    void send(std::span<const Piece>) override;

    struct Buffer {
        unsigned name = 0;
        size_t size = 0;
    };
    std::array<Buffer, 3> buffers; // in turns: the GPU may still read those of the last frames
    size_t turn = 0;
    unsigned program = 0, shape = 0;
    int screenPlace = 0, sharper = 0;
    int width = 0, height = 0;
    bool quick = false;
};

} // namespace engine
