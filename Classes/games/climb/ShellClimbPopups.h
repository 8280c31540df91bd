// What the shell climb asks before somebody leaves.
#pragma once

#include "shell/Popup.h"

/// Whether to take what has been won, or to leave it to the ghost.
class LayerClimbLeave : public Popup {
public:
    using Popup::init;
    bool init(std::function<void()> leaves);
};
