// What opens over the adventure pass: its rewards, the VIP line for money, and the thanks for it.
#pragma once

#include "events/RewardPopup.h"
#include "shell/Purchases.h"

/// What was taken at once, or lay in a box.
class HersAdventurePassUml : public RewardPopup {
public:
    using Popup::init;
    bool init(const std::vector<Item>& won, RewardShow);
};

class UnderseaExitPassBuy : public Popup {
public:
    bool init() override;
};

class GeographyBeefPassBuyComplete : public Popup {
public:
    static void open(engine::Node& scene, const Product&);
    bool init() override;
};
