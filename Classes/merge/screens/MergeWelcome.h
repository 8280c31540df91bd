// Invites players back to the merge board, once, when they have had a first look at it.
#pragma once

#include "shell/Popup.h"

class LayerPersistenceWelcome : public Popup {
public:
    static void open(engine::Node& home);
    static bool offer(engine::Node& home);
    bool init() override;
};
