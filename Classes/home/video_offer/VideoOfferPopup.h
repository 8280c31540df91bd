// Many coins for one video: now and then this opens by itself after a level.
#pragma once

#include "events/RewardPopup.h"
#include "shell/Feature.h"

extern const Feature doubleReward;

class LayerSealedAsynchronousX2 : public Popup {
public:
    /// Asked whenever nothing else wants to be shown: every thirteenth time it is due.
    static bool HoorayShow();
    bool init(engine::Node& home);

private:
    void thank(engine::Node& home);
};

/// The coins are the player's, and fly to the purse when this closes.
class LayerLightteacherAndComplete : public RewardPopup {
public:
    using Popup::init;
    bool init(const Item&);
};
