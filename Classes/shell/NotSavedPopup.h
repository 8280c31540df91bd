// Tells the player that nothing can be saved, and why: another game is open, or the disk is full. It closes by itself
// as soon as that is over.
#pragma once

#include "shell/InfoPopup.h"

class LayerNotSaved : public LayerInfoPopup {
public:
    /// Before the first scene there is nothing to play on with: it has no buttons, opens the store as soon as that
    /// works, and then begins the game.
    bool init(std::function<void()> begin);
    /// In the middle of the game the player may close it and play on.
    bool init() override { return init({}); }

    /// The scene that waits for the store.
    static engine::NodePtr scene(std::function<void()> begin);
    /// Over the running scene, once in each: called as long as the trouble lasts.
    static void tell();
};
