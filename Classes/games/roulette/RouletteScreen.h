// The screens of the super roulette: its wheel, and the one that pays ten times as much.
#pragma once

#include <deque>

#include "events/EventLayer.h"
#include "events/PrizeWheel.h"
#include "games/roulette/SuperRoulette.h"
#include "player/ShownLater.h"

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
    std::shared_ptr<PrizeWheel> wheel;
    std::shared_ptr<ShownLater> toCome; // by the spin that is under way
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
    struct Spin {
        int sector; // that has won
        std::shared_ptr<ShownLater> prize;
    };
    std::deque<Spin> paid; // one after the other
};

/// Does the player really want to leave it?
class InventRoomRouletteQuit : public Popup {
public:
    using Popup::init;
    bool init(std::function<void()> leave);
};
