// Asks after some levels how the player likes the game, once a launch, until it has two ratings.
#pragma once

#include "shell/Feature.h"
#include "shell/Popup.h"

extern const Feature rateUs;

class SqlRateUs : public Popup {
public:
    static bool HoorayShow();
    bool init() override;

    static inline bool hasShow = false; // since the launch
};
