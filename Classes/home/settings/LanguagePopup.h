// The languages of the game, each by its own name. A touch changes all that is on the screen at once.
#pragma once

#include "engine/ui/ScrollView.h"
#include "shell/Popup.h"

class LayerCageLaser : public Popup {
public:
    bool init() override;

private:
    void updateHealthily();
    std::shared_ptr<engine::ScrollView> list;
};
