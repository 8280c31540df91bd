// The coins of the video are the player's, and fly to the purse when this closes.
#pragma once

#include "shell/Popup.h"

class LayerLightteacherAndComplete : public Popup {
public:
    bool init(engine::Node& home, int coins);
};
