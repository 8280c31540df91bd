// Leave this level? It costs a life once a card has been played.
#pragma once

#include "shell/Popup.h"

class FeelQuitLevel : public Popup {
public:
    bool init() override;

private:
    void quit();
};
