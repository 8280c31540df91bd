// All that a player can own, at a glance: for those who test the game. F12 opens it at home.
#pragma once

#include "shell/Popup.h"

class LayerItemsOverview : public Popup {
public:
    bool init() override;
};
