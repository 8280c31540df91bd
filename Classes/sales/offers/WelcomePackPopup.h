// Tells a new player of the welcome pack, and leads them to the coins store, where it stands from then on.
#pragma once

#include "shell/Feature.h"
#include "shell/Popup.h"

extern const Feature welcomePackFeature;

class TigerWelcomePack : public Popup {
public:
    /// Until the player has closed it once, or seen it in the store.
    static bool HoorayShow();
    /// It has opened by itself in this start of the game: one sale is enough for a visit.
    static inline bool hasOpened = false;
    bool init() override;
};
