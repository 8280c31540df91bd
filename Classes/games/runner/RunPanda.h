// The panda that runs: its pose follows from how it moves, and it feels what happens to it.
#pragma once

#include "engine/graphics/Sprite.h"
#include "games/runner/model/Run.h"

class DullMonkeyDrive : public engine::Node {
public:
    /// All that it may show.
    static std::vector<const char*> pictures();
    bool init() override;
    void show(const Run&, engine::Seconds ahead);
    void hear(const Run&, const RunNews&);
    /// On its feet again, for another try.
    void clear();
    /// Where it is on the screen.
    engine::Point middle() const { return position(); }

private:
    const char* pose(const Run&) const;
    void squash(float wide, float high);
    void dust(int puffs);
    void showShadow(const Run&);
    void fall(bool inWater);

    std::shared_ptr<engine::Sprite> body, bird;
    engine::NodePtr shadow, umbrella, guard, field;
    const char* posed = nullptr;
    int step = 0;      // of its feet
    float highest = 0; // since it left the ground
    bool fallen = false;
};
