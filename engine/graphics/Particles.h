// Sparks, petals, snow: many small pictures from a short description file, as resources/particles/README.md explains.
// They trail behind an emitter that moves, and take its size and turn when they are born.
#pragma once

#include <string_view>

#include "engine/core/Node.h"
#include "engine/graphics/Pictures.h"

namespace engine {

class Particles : public Node {
public:
    using Node::init;
    /// A missing or damaged file gives an empty effect and a line in the log.
    bool init(std::string_view file);

    void restart();
    /// No new ones; those in the air live on.
    void stop() { stopped = true; }
    bool over() const { return stopped && flying.empty(); }
    void removeWhenOver() { removes = true; }
    int alive() const { return int(flying.size()); }

    void draw(Painter&, const Transform& world, const Tint&) const override;

    struct Recipe;

private:
    struct Particle {
        PicturePtr picture;
        Colour colour;
        Point at, speed;
        float scale; // the emitter's when it was born
        float life, size, turn, spin, sway;
        float phase; // where in its swing it was born
        float age = 0;
    };
    void advance(Seconds);
    void bear(const Transform& place);
    Transform place() const;

    std::shared_ptr<const Recipe> recipe;
    std::vector<Particle> flying;
    Transform before; // where the emitter was a frame ago
    float owed = 0, age = 0;
    bool begun = false, stopped = false, removes = false;
};

} // namespace engine
