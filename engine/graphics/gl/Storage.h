// Memory of the GPU for pictures: one or more layers, each with smaller copies of itself.
#pragma once

#include <vector>

#include "engine/graphics/Texture.h"

namespace engine::gpu {

class Storage {
public:
    /// Each copy is half as large as the one before.
    Storage(int width, int height, int layers, int copies);
    Storage(const Storage&) = delete;
    Storage& operator=(const Storage&) = delete;
    ~Storage();

    void bind() const;
    struct Place {
        int layer, x, y;
    };
    /// A picture and its smaller copies.
    void write(const Place&, const std::vector<Pixels>&);
    /// A part of another storage, or of another layer, with its smaller copies. The GPU does that itself, when it is
    /// its turn: to write into what the last frames are still drawn from, a phone's driver would first copy all of it.
    void take(const Place& to, const Storage& from, const Place& at, int width, int height, int copies);

    /// The GPU has lost its memory: what was stored before is gone, and not to be given back any more.
    static void forgetAll();

    const int width, height;

private:
    const size_t bytes;
    const int madeIn; // which life of the GPU
    unsigned name = 0;
};

} // namespace engine::gpu
