// The farm pass's screen: a stand with two shelves, and one button for all that is ready.
#pragma once

#include "passes/StepLayer.h"

class ParentFarmPass : public StepLayer {
public:
    using StepLayer::init;
    static void open(engine::Node& home);
    bool init() override;

protected:
    void updateHealthily() override;
    void showStep(int step) override;
};

/// A season is over: leads to its last rewards.
class LayerScaryFarmPresent : public Popup {
public:
    using Popup::init;
    bool init() override;
};
