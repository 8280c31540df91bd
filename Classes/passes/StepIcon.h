// A pass on the home screen: how many levels are still missing for the next step, and how much waits to be taken.
#pragma once

#include <functional>

#include "engine/layout/Timeline.h"
#include "engine/ui/Button.h"
#include "passes/PassSteps.h"

class StepIcon : public engine::Node {
public:
    using Node::init;
    /// Its layout has the clip "waits".
    bool init(const PassSteps&, const char* layout, std::function<void()> press);

private:
    void updateHealthily();
    const PassSteps* steps = nullptr;
    std::shared_ptr<engine::Button> button;
    engine::TimelinePtr moves;
    bool moving = false;
};
