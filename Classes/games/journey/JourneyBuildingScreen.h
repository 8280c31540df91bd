// A building of the journey, large: every throw makes it grow, from the ground up.
#pragma once

#include "events/EventLayer.h"
#include "games/journey/DicePanel.h"
#include "games/journey/Journey.h"

class LayerAsiaDirtySinger : public EventLayer {
public:
    using Popup::init;
    bool init(std::function<void()> left);

private:
    void updateHealthily();
    void roll();
    void show(int raised);
    void finish(const journey::Raise&);
    void pay(const journey::Raise&);
    bool teach();

    int building = 0;
    DicePanel dice;
    std::function<void()> left;
};
