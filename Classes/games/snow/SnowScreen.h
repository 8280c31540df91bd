// The snowy lane: the panda waits on its sled, rides, and has its haul before it at the foot of the screen. A ride
// stands still while anything lies over it, and three times in the first one, for a lesson.
#pragma once

#include "engine/layout/Figure.h"
#include "events/EventLayer.h"
#include "games/snow/SnowmanIsland.h"

class LayerSnowmanIsland : public EventLayer {
public:
    static void open(engine::Node& home);
    static bool teachIcon(const engine::NodePtr& icon);
    bool init() override;
    void onExit() override;

private:
    bool isUnderWay() const override; // a ride, and what it has brought
    void initMatrix();
    void updateHealthily();
    void showHaul(const std::vector<Item>&);
    void showThings();
    void show();

    void start();
    void onTemporaryStart();
    void pass(engine::Seconds);
    void collectPole(int treat);
    void arrive();
    void leaveRide();
    void setSounding(bool);

    bool teach();
    void learned();
    void touch();
    void swipe(float to);

    enum State { waits, getsReady, slides, atFinish } state = waits;
    SnowRide ride{{}};
    std::shared_ptr<engine::Figure> rider;
    engine::Point stands;                                // the rider, before a ride
    std::vector<std::pair<int, engine::NodePtr>> things; // on the screen, by their treats
    int next = 0;                                        // the first treat that hasn't come yet
    int runSound = -1;
    float swipedFrom = 0;
    int taught = 0; // the lesson that holds the ride; 0: none
    engine::Seconds untilTaught = 0;
};
