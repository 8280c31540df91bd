// What the shell climb asks: coins instead of tickets, and whether to leave.
#pragma once

#include "shell/Popup.h"

/// Who lacks tickets hears where they come from, before coins go in their place.
class LayerClimbPay : public Popup {
public:
    using Popup::init;
    bool init(std::function<void()> pays);
};

/// Whether to take what has been won, or to leave it to the ghost.
class LayerClimbLeave : public Popup {
public:
    using Popup::init;
    bool init(std::function<void()> leaves);
};
