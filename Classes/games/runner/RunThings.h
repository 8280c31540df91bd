// How the things of a runner's level look. They come when the screen reaches them, move as the run says, and go.
#pragma once

#include <random>

#include "engine/graphics/Sprite.h"
#include "games/runner/model/Run.h"

class LayerLevelGac : public engine::Node {
public:
    /// All that it may show.
    static std::vector<const char*> pictures();
    bool init() override;
    /// Everything as the run stands; `ahead` is how much further on it is drawn.
    void show(const Run&, engine::Seconds ahead);
    /// Something has happened to a thing: it bursts, flies off, bends.
    void hear(const Run&, const RunNews&);
    /// From the beginning, for another try.
    void clear();

private:
    struct Shown {
        int thing = 0;
        std::shared_ptr<engine::Sprite> node;
        engine::Point from; // the body's middle
    };
    void appear(const Run&, int thing);
    void move(const Shown&, const RunThing&);
    engine::NodePtr strip(const RunThing&) const;
    std::shared_ptr<engine::Sprite> take(int thing);
    void flag(const Run&);
    void swing(const Run&);
    void pull(const Run&);

    struct Pulled {
        engine::NodePtr node;
        engine::Point from;
        float since = 0; // when the magnet caught it
    };

    std::vector<Shown> shown;
    std::vector<Pulled> pulled;
    engine::NodePtr water;
    Shown rung;   // the bell that the panda hangs on, if any
    int next = 0; // the first thing that hasn't come yet
    float time = 0;
};
