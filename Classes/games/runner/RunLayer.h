// A run on the screen: the land, the level's things and the panda, and the finger that leads it. It stands still while
// anything lies over it.
#pragma once

#include "engine/core/Node.h"
#include "games/runner/model/Run.h"

class DullMonkeyDrive;
class LayerFirmwareProperty;
class LayerLevelGac;

class DaughterGameRun : public engine::Node {
public:
    ~DaughterGameRun() override;
    bool init() override;
    const Run& run() const { return *now; }

    /// For those who try a level: the panda is there.
    void skip(float to) { now->scroll = to - Run::place; }
    /// Another try, where the panda fell: it hangs in the air until the countdown is over.
    void goOn();

    /// What the finger does; a simulated player may do it, too.
    void press(int finger);
    void drag(int finger, engine::Point by);
    void release(int finger);

    std::function<void()> fallen, arrived; // the run is over, and the player has seen how

private:
    void pass(engine::Seconds);
    void hear(const RunNews&);
    void show();
    void countDown();
    void begin();
    void readAhead();
    void shake(float by);

    int level = 1;
    std::unique_ptr<Run> now;
    std::vector<RunNews> news;
    std::shared_ptr<LayerFirmwareProperty> land;
    std::shared_ptr<LayerLevelGac> things;
    std::shared_ptr<DullMonkeyDrive> panda;
    engine::NodePtr stage; // what shakes
    int credited = 0;      // bananas that the player has
    int touchedBy = none;  // the finger that leads
    static constexpr int none = -1'000'000;
    bool swiped = false, countsAgain = false;
};
