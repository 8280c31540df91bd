// Sparks, petals, snow: many small pictures from a short description file. They trail behind an emitter that moves.
#pragma once

#include <string_view>

#include "engine/core/Node.h"
#include "engine/graphics/Painter.h"

namespace engine {

class Particles : public Node {
public:
    using Node::init;
    /// A missing or damaged file gives an empty effect and a line in the log.
    bool init(std::string_view file);

    void restart();
    /// No new ones; those in the air live on.
    void stop();
    bool over() const; // stopped, and none left
    void removeWhenOver(bool on = true) { removes = on; }
    int alive() const { return int(flying.size()); }

    void draw(Painter&, const Transform& world, const Tint&) const override;

    struct Recipe;
    struct Particle {
        Point at, speed; // in the space of the emitter's scene, so that they stay behind
        float age = 0, life = 1, size = 1, growth = 0, turn = 0, spin = 0;
        Tint from, to;
    };

private:
    void advance(Seconds);
    std::shared_ptr<const Recipe> recipe;
    std::vector<Particle> flying;
    float owed = 0, age = 0;
    bool stopped = false, removes = false;
};

} // namespace engine
