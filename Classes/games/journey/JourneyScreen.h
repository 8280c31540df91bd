// The long journey's board: a way of stones through the valley, the panda on it, and the die with eight faces.
#pragma once

#include "events/EventLayer.h"
#include "events/board/Trail.h"
#include "games/journey/DicePanel.h"
#include "games/journey/Journey.h"

class LayerMaintainJourney : public EventLayer {
public:
    static void open(engine::Node& home);
    bool init() override;

private:
    void updateHealthily();
    void updateStones();
    void lightStones();
    void updateKeys();
    void goOn();
    void endThrow();
    void pressBoost();
    void openBuilding();

    void roll();
    void arrive(const journey::Walk&);
    void showStone(const journey::Walk&);
    void fly(const journey::Walk&);
    void showCoins(int coins);
    void raisePalace();
    bool teach();

    std::shared_ptr<Trail> trail;
    std::shared_ptr<engine::Figure> token;
    DicePanel dice;
    bool boosted = false, golden = false; // by what can be bought for half an hour; every stone pays
    // The player's already, and yet to be shown
    int prizeToCome = 0;
};
