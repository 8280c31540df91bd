// The screen of a pass: its steps in a row that a thumb pulls along, and how many levels are missing for the next one.
// What is special about a pass stands in the class that derives from it.
#pragma once

#include "engine/ui/ScrollView.h"
#include "events/EventLayer.h"
#include "passes/PassSteps.h"

class StepLayer : public EventLayer {
public:
    using EventLayer::init;
    /// `sells` is the name of the popup that tells what VIPs get.
    bool init(const Feature&, const PassSteps&, int layout, int sells);

protected:
    virtual void updateHealthily();
    virtual void showStep(int step);
    void offerVip();
    /// The cell of a step.
    engine::NodePtr cell(int step) const;

    const PassSteps* steps = nullptr;

private:
    void showReward(int step, bool vip);
    std::shared_ptr<engine::ScrollView> track;
    int offer = 0;
};

/// On a bar: 7/10.
void showLevels(const PassSteps&, const engine::NodePtr& plate);
