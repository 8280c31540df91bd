// What opens over the adventure pass: the VIP line for money, and the thanks for it.
#pragma once

#include "shell/Popup.h"
#include "shell/Purchases.h"

class UnderseaExitPassBuy : public Popup {
public:
    bool init() override;
};

class GeographyBeefPassBuyComplete : public Popup {
public:
    static void open(engine::Node& scene, const Product&);
    bool init() override;
};
