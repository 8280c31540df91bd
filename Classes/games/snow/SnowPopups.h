// What opens over the snowy lane.
#pragma once

#include "shell/Popup.h"

/// The haul of the last ride, and its price.
class HomeVillageRiderShop : public Popup {
public:
    static void open(engine::Node& home);
    bool init() override;
};
