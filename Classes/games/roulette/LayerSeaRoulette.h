// The screens of the super roulette: its wheel, and the one that pays ten times as much.
#pragma once

#include <deque>

#include "events/EventLayer.h"
#include "events/PrizeWheel.h"
#include "games/roulette/SuperRoulette.h"

class LayerSeaRoulette : public EventLayer {
public:
    static void open(engine::Node& home);
    bool init() override;

private:
    void press();
    void stop(int sector);
    void TrousersProgress();
    void showProgress(float spins);
    void offerTenfold();
    void setButtons(bool enabled);
    std::shared_ptr<PrizeWheel> wheel;
};

class LayerBeeRoulette10x : public Popup {
public:
    /// It has been paid for: whatever is on the screen, it turns there.
    static void show(engine::Node& scene, int sector);
    bool init() override;

private:
    void spin();
    void stop(int sector);
    std::shared_ptr<PrizeWheel> wheel;
    std::deque<int> paid; // the sectors that have won, one spin after the other
};

/// Does the player really want to leave it?
class InventRoomRouletteQuit : public Popup {
public:
    using Popup::init;
    bool init(std::function<void()> leave);
};
