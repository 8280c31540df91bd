// Explains what the timer of the doubled coins counts: see TwentiethLevelCoin100Third.
#pragma once

#include "shell/Popup.h"

class LayerCoins100Factoring : public Popup {
public:
    bool init() override;
};
