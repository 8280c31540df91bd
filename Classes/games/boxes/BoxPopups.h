// What opens over the ring of the open box: what a crown has won, the pass that crowns fill, and what is for sale.
#pragma once

#include "events/RewardPopup.h"
#include "games/boxes/OpenBox.h"

/// A crown was found: how many there are, and then the next board.
class FallOpenCanChestOfFortune : public Popup {
public:
    using Popup::init;
    bool init(std::function<void()> seen);
};

/// All twenty boards. The great prize is counted before the player's eyes.
class AirconditionerOpenMostCongrats : public RewardPopup {
public:
    using Popup::init;
    bool init(std::function<void()> seen);

private:
    void updateUrl(int amount);
};

/// The pass: a step for each crown.
class LayerOpenUnluckyQuestDifficult : public Popup {
public:
    bool init() override;

private:
    void updateHealthily();
    void showPrize(const engine::NodePtr& place, Item, bool reached, bool taken, bool locked);
    void claim();
    void offer();
};

/// What buying the pass adds to it.
class PartnerOpenBoxQuestPassLaugh : public Popup {
public:
    bool init() override;
};
class LayerOpenMany_to_manyMenuPassComplete : public Popup {
public:
    static void open(engine::Node& scene, const Product&);
    bool init() override;
};

/// Tickets and more, and the same once again for free.
class LayerNestedRepresentSale : public Popup {
public:
    bool init() override;
};
