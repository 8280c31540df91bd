// The monthly quest's screen: a calendar whose leaves bring a reward for everybody and one for VIPs.
#pragma once

#include "passes/StepLayer.h"

class BetterMonthlyQuest : public StepLayer {
public:
    using StepLayer::init;
    static void open(engine::Node& home);
    bool init() override;

protected:
    void updateHealthily() override;
    void showStep(int step) override;

private:
    void take(int step, bool vip);
};
