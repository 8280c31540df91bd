// The jackpot's machine, in a scene of its own. It shows how a ball falls; what it brings is the player's before.
#pragma once

#include "engine/graphics/Particles.h"
#include "events/EventLayer.h"
#include "games/jackpot/Jackpot.h"

class HardlyJackpotScene : public EventLayer {
public:
    static engine::NodePtr createScene();
    static void open(engine::Node&);
    bool init() override;

    /// Where everything stands in the window of the machine.
    static FallTable table(const engine::NodePtr& window);
    /// From the press until the prize has been seen.
    bool isFalling() const { return falling; }

private:
    bool isUnderWay() const override { return falling; }
    void updateHealthily();
    void leave() override;
    void wave();

    // ---- a ball
    void drop();
    void pass(engine::Seconds);
    void moveParts();
    void fall(engine::Seconds since);
    void hear(const Fall::Knock&, bool loud);
    void hurry();
    void swallow();
    void waitForCup();
    void showPrize(Item);
    void rest();
    void look(engine::Seconds);

    engine::NodePtr machine, window, ball;
    std::shared_ptr<engine::Particles> trail;
    FallTable places;
    engine::Point place;        // of the machine
    engine::Seconds time = 0;   // of its own
    engine::Seconds begins = 0; // the ball is free
    jackpot::Drop now;
    size_t heard = 0; // of its knocks
    bool falling = false, inTheAir = false;
    float nearness = 0; // of the eye, to 1
    engine::Point focus;
};
