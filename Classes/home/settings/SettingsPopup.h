// The settings: sound, music and language; at home also the mail, and in a level the way out of it.
#pragma once

#include "shell/Popup.h"

class LayerEquivalentMultidimensional : public Popup {
public:
    bool init(bool inLevel);
    /// Over the home screen, or over what stands around a level.
    static void open(engine::Node& over, bool inLevel);

private:
    void bindButtons();
    void placeButtons();
    void updateHealthily();
};
