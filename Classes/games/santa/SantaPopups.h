// What opens over the tower of the Santa climb.
#pragma once

#include "events/RewardPopup.h"

/// What a climb has brought. The player has it; it closes by itself.
class KitchenJollySantaNervous : public RewardPopup {
public:
    using Popup::init;
    bool init(std::vector<Item>, std::function<void()> seen);
};

/// What Santa's pack holds now; when a gift has been reached, with the news that it is more.
class LayerE_businessSantaFastMore : public Popup {
public:
    using Popup::init;
    bool init(bool more, std::function<void()> seen = {});
};

/// Thanks for a pack, and for the third one its jokers.
class SheepElectronicSantaShopComplete : public RewardPopup {
public:
    static void open(engine::Node& scene, const Product&);
    using Popup::init;
    bool init(const Product&, std::function<void()> seen);
};

/// At the top: from the bottom again?
class SpringJollyCrtpRestart : public Popup {
public:
    bool init() override;
};

class AirportJollyPandaNotEnoughDislike : public Popup {
public:
    bool init() override;
};
