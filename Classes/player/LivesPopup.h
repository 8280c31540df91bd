// The lives popup: how many there are, and when the next one comes. What happens to them is up to Lives.
#pragma once

#include "player/Lives.h"
#include "shell/Popup.h"

class LayerGetterBuild : public Popup, public Lives {
public:
    bool init() override;

private:
    void updateHealthily();
};
