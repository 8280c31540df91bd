// The stock is spent and nothing fits: a video brings five more cards, once a day; or three, once until the game starts
// anew or a level is tried again.
#pragma once

#include "shell/Popup.h"

class LayerDatagramWaitingroomCard : public Popup {
public:
    bool init() override;

    static bool canModelingAdd3();           // three cards can be offered
    static bool data_aware_healthilyMovie(); // ... or five
    static inline bool hasShowAdd3 = false;  // those three
};
