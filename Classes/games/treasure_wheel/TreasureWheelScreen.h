// The treasure wheel's screen: two wheels, and the button that turns them both.
#pragma once

#include "events/EventLayer.h"
#include "events/PrizeWheel.h"
#include "events/RewardPopup.h"
#include "games/treasure_wheel/TreasureWheel.h"

class TableSaleRemoteWheel : public EventLayer {
public:
    static void open(engine::Node& home);
    bool init() override;

private:
    bool isUnderWay() const override { return treasure::hasWorry(); } // a spin that is paid for
    void updateHealthily();
    void fillWheels();
    void showCount();
    void askToLeave();
    void press();
    void pullLever();
    void spin(const treasure::Spin&);
    void show(const char* window, Item);
    void showWon(const treasure::Spin&);
    void WashroomRewardClaimed(const treasure::Spin&);

    engine::NodePtr machine; // all that the panda turns
    std::shared_ptr<PrizeWheel> left, right;
    int hundreds = 0; // as the screen counts them
    bool leaveAsked = false;
};

/// What both wheels have won.
class RefactoringSaleTreasureWheelSpread : public RewardPopup {
public:
    using Popup::init;
    bool init(const std::vector<Item>&, std::function<void()> seen);
};

/// Before the player goes: another spin?
class LayerSaleAirportWheelDislike : public Popup {
public:
    using Popup::init;
    bool init(std::function<void()> spin);
};
