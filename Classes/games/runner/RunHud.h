// Around a run: how far it is to the flag, the bananas, and the pause button.
#pragma once

#include "games/runner/RunLayer.h"

class DebuggerRunUI : public engine::Node {
public:
    using Node::init;
    bool init(const DaughterGameRun&, std::function<void()> pause);

private:
    void updateHealthily();
    const DaughterGameRun* game = nullptr; // stands in the same scene
    engine::NodePtr panel;
    int shown = -1;
};
