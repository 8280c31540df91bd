// The track of the car race, where the cars drive on from where the player has last seen them; and the invitation to a
// new race.
#pragma once

#include "events/EventLayer.h"
#include "games/race/CarRace.h"

class LayerCarWorse : public EventLayer {
public:
    static void open(engine::Node& home);
    bool init() override;

private:
    void updateHealthily();
    void chekCarPolitelyMove();
    void showPrize(int place);
    void leaveRace();

    engine::NodePtr car(int which) const;
};

class SharpenerTopologicalRaceStart : public Popup {
public:
    static void open(engine::Node& home);
    bool init() override;

private:
    void start(std::function<void()> then);
};
