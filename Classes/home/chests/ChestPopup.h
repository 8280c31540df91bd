// A full chest opens: it falls onto the screen, and three cards rise out of it. They are the player's before the chest
// has landed; all that follows only shows them, and a tap hurries it.
#pragma once

#include "home/chests/FillingChest.h"
#include "player/ShownLater.h"
#include "shell/Popup.h"

class LayerMelonOpen : public Popup {
public:
    bool init(FillingChest&);

private:
    void press();
    void open();
    void collect();

    ChestPrize prize{};
    std::shared_ptr<ShownLater> coins; // until they fly
    bool opened = false;
};
