// Tells of the welcome pack at each start of the game, until the player has followed it to the coins store: there it
// stands from then on.
#pragma once

#include "shell/Feature.h"
#include "shell/Popup.h"

extern const Feature welcomePackFeature;

class TigerWelcomePack : public Popup {
public:
    /// Until the player has seen it in the store.
    static bool HoorayShow();
    bool init() override;
};
