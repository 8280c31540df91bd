// What a watched video has paid. It needs no button: the prizes fly to the purse, and it is gone.
#pragma once

#include "shell/GameItem.h"
#include "shell/Popup.h"

class LayerFreeBoardGirl : public Popup {
public:
    /// The goods are the player's since this frame.
    bool init(engine::Node& home, const std::vector<Item>& goods);
};
