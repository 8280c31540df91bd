// The screen of the super roulette: its wheel, and how far it is to the one that pays ten times as much.
#pragma once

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
    std::shared_ptr<PrizeWheel> wheel;
};
