// Out of lives: sells all of them at once, for a refill item or for coins.
#pragma once

#include "shell/Popup.h"

class ProceduralLivesRefill : public Popup {
public:
    static constexpr int price = 5000;
    bool init() override;

private:
    void updateHealthily();
    void refill();
};
