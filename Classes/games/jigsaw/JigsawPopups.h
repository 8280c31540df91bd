// What opens over the jigsaw: what a throw has brought, and the dice that are for sale.
#pragma once

#include "events/RewardPopup.h"
#include "games/jigsaw/Jigsaw.h"

/// What a throw has brought: a prize, or a piece that goes into its place when the popup has closed.
class LayerUsaReward : public RewardPopup {
public:
    using Popup::init;
    bool init(const puzzle::Throw&, std::function<void()> seen);
};

/// All pictures are complete.
class LayerFairConvert : public RewardPopup {
public:
    using Popup::init;
    bool init(const puzzle::Throw&, std::function<void()> seen);
};

/// Three packs of dice, each with what else is in it.
class EnterJigsawShop : public Popup {
public:
    bool init() override;
};
