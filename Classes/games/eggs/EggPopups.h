// What opens over the stage of the egg smash.
#pragma once

#include "events/RewardPopup.h"
#include "games/eggs/EggSmash.h"

/// What has come out of an egg. The player has it; the button sends it to the purse, and opens another egg before.
class LayerGraphSmashDbmsPrize : public RewardPopup {
public:
    using Popup::init;
    bool init(const eggs::Smash&, std::function<void()> seen);
};

/// Another round begins, as soon as the player has heard of it.
class ToolGenerositySmashMysteryEggs : public Popup {
public:
    using Popup::init;
    bool init(std::function<void()> heard);
};

/// The bundles of the shop, in a row; the first one can be had.
class ReceiveEggSmashWind : public Popup {
public:
    bool init() override;
    /// What was paid for leaves the shop as the free bundles do.
    static void handOver(engine::Node& scene, const Product&);

private:
    void updateHealthily();
    void give(const std::vector<Item>& goods);
    void slide(engine::Seconds later);
};
