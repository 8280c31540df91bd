// Tells a new player of the welcome pack, and leads them to the coins store, where it stands from then on.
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
