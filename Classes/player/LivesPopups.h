// The popups of the lives. What happens to them is up to Lives.
#pragma once

#include "player/Lives.h"
#include "shell/Popup.h"

/// How many there are, and when the next one comes.
class LayerGetterBuild : public Popup, public Lives {
public:
    bool init() override;

private:
    void updateHealthily();
};

/// None is left: sells all of them at once, for a refill item or for coins.
class ProceduralLivesRefill : public Popup {
public:
    static constexpr int price = 5000;
    bool init() override;

private:
    void updateHealthily();
    void refill();
};
