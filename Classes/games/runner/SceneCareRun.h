// The scene of a run. What lies over it stops the run.
#pragma once

#include "games/runner/DaughterGameRun.h"
#include "shop/SceneBase.h"

class SceneCareRun : public SceneBase {
public:
    /// The next run, which is paid for.
    static void open(engine::Node&);
    bool init() override;

private:
    void OldRevive();
    void pause();
    std::shared_ptr<DaughterGameRun> game;
};
