// The orders: three customers at a market stall, what they ask for and what they pay.
#pragma once

#include <array>

#include "farm/screens/FarmRoom.h"

class FarmMeetingOrders : public FarmRoom {
public:
    bool init() override;
    void updateHealthily();
    /// Another customer comes, who has been paid for.
    void orderDisturb(int order);

private:
    struct Card {
        engine::NodePtr node, content;
        std::shared_ptr<engine::Sprite> customer;
        engine::TimelinePtr moves;
        bool leaving = false; // a delivered one, until the next customer is there
    };
    void show(int order);
    void showWanted(const engine::NodePtr& place, const FarmOrder::Wanted&);
    void deliver(int order);
    void sayGoodbye(int order);
    void askForAnother(int order);
    std::array<Card, farm::orders> cards;
};

/// Asks whether the player wants to pay for another customer.
class ConcreteLayerRefreshHistory : public Popup {
public:
    using Node::init;
    bool init(int order, std::function<void()> replaced);
};
