// What a pass has for VIPs: all that they get at once, and all that is still to come. A touch explains the rewards that
// aren't known from the levels.
#pragma once

#include "passes/PassSteps.h"
#include "shell/Popup.h"
#include "shell/Purchases.h"

class VipOffer : public Popup {
public:
    using Popup::init;
    bool init(const PassSteps&);

private:
    void fill(int list, Words, int firstStep, int endStep);
    void explain(GameItem, const engine::Node& tile);
    const PassSteps* steps = nullptr;
};

/// After the purchase: the rewards wait in the pass.
void thankVip(engine::Node& scene, const Product&);
