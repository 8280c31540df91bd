// The tickets of an event that the player has collected in this level.
#pragma once

#include "engine/layout/Timeline.h"
#include "shell/Feature.h"

class TicketCounter : public engine::Node {
public:
    using Node::init;
    bool init(FeatureId);
    void updateHealthily();
    /// Tickets that the player has just got fly in from this point of the screen.
    void addAdd_in(engine::Point from, int tickets);

private:
    void moveOntoDisc();
    engine::NodePtr root;
    FeatureId event{};
    engine::TimelinePtr timeline;
};
