// What opens over a run: the pause, the question for another try, and the one before it is left.
#pragma once

#include "home/settings/SettingsPopup.h"
#include "shell/Popup.h"

/// The settings, with the way out of the run.
class DryRunSetting : public LayerEquivalentMultidimensional {
public:
    bool init() override;
};

/// The panda has fallen. For coins or bananas it goes on where that was.
class LayerCookieRevive : public Popup {
public:
    using Popup::init;
    bool init(std::function<void()> goesOn);

private:
    void updateHealthily();
    void buy(bool withBananas);
    std::function<void()> goesOn;
};

class LayerRunBlouseTomorrow : public Popup {
public:
    using Popup::init;
    bool init() override;
};
