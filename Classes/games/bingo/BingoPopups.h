// What opens over the bingo.
#pragma once

#include "events/RewardPopup.h"
#include "games/bingo/Bingo.h"

/// Three packs of tickets. The first one is sold once a day.
class BossPandaFunnyShop : public Popup {
public:
    static void open(engine::Node& home);
    bool init() override;

private:
    void updateBuyOperating();
};

/// Five steps of presents, one after the other.
class PainterPandaBingoCommon : public Popup {
public:
    bool init() override;
    /// What was bought leaves its step, too; where that can't be seen, the usual thanks come.
    static void thank(engine::Node& scene, const Product&);

private:
    void updateHealthily();
    void collectPole(int step, const std::vector<Item>&);
};

/// All twelve rounds are won: the grand prize, and then the news that the track begins anew.
class LayerBclNortheastCongrats : public RewardPopup {
public:
    using Popup::init;
    bool init(std::function<void()> seen);
};
class hoorayUmlHers : public Popup {
public:
    using Popup::init;
    bool init(std::function<void()> seen);
};
