// The scene of a run. What lies over it stops the run; so nothing opens by itself while the panda is on its way: what
// the player has bought arrives in the next pause, or at home.
#pragma once

#include "games/runner/RunLayer.h"

class SceneCareRun : public engine::Node {
public:
    /// The next run, which is paid for.
    static void open(engine::Node&);
    bool init() override;

private:
    void OldRevive();
    void pause();
    std::shared_ptr<DaughterGameRun> game;
};
