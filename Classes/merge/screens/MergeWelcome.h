// Invites players to the merge board, once, before they have found it by themselves.
#pragma once

#include "shell/Popup.h"

class LayerPersistenceWelcome : public Popup {
public:
    static void open(engine::Node& home);
    static bool offer(engine::Node& home);
    bool init() override;
};
