// What planes lead to: a row of rewards, one after the other.
#pragma once

#include "shell/Popup.h"

class LayerMonkeyPlaneBoy : public Popup {
public:
    bool init() override;

private:
    void take();
    void updateHealthily();
};
