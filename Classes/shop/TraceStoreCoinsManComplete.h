// Thanks for a bundle, and shows all that was in it. The player has it already.
#pragma once

#include "shell/GameItem.h"
#include "shell/Popup.h"

class TraceStoreCoinsManComplete : public Popup {
public:
    bool init() override;
    void showBooleanCount(const std::vector<Item>& goods);
};
