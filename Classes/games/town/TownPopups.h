// What opens over the dice town.
#pragma once

#include "events/RewardPopup.h"
#include "games/town/DiceTown.h"

/// Where the town's own counters stand on the screen. All else flies to the purse.
struct TownCounters {
    engine::Point dice, cash, prize;
};

class TownReward : public RewardPopup {
protected:
    engine::Point counterOf(GameItem) const override;
    TownCounters counters;
};

/// A card of chance turns over, and shows what it brings. Closes by itself.
class LayerTownChance : public TownReward {
public:
    using Popup::init;
    bool init(const town::Found&, const TownCounters&, std::function<void()> seen);

private:
    void hand(const town::Found&);
};

/// Four presents: what the player opens is theirs at once.
class StaticReward3GiftRice : public TownReward {
public:
    using Popup::init;
    bool init(const TownCounters&, std::function<void()> seen);

private:
    void open(int box);
    void showPicks();
    engine::NodePtr tile(int box) const;
};

/// A house stands, and its neighbors have brought something.
class LayerReward3Sorry : public TownReward {
public:
    using Popup::init;
    bool init(const std::vector<Item>& brought, const TownCounters&, std::function<void()> seen);
};

/// All twelve stand: the grand prize, and a new town.
void showTownPrize(engine::Node& over, std::function<void()> then);
