// A full chest opens: it falls onto the screen, and three cards rise out of it. They are the player's before the chest
// has landed; all that follows only shows them, and a tap hurries it.
#pragma once

#include "events/RewardPopup.h"
#include "home/chests/FillingChest.h"

class LayerMelonOpen : public RewardPopup {
public:
    using Popup::init;
    bool init(FillingChest&);

private:
    void press();
    void open();
    bool opened = false;
};
