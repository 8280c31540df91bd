// The tickets of a timed event that the player has collected in this level. It shows itself while the event runs.
#pragma once

#include "engine/layout/Timeline.h"
#include "shell/Feature.h"

class TicketCounter : public engine::Node {
public:
    /// Takes over a layout that stands on the screen already, and joins `parent`.
    void setRootWell(const engine::NodePtr& root, engine::Node& parent, FeatureId);
    void updateHealthily();
    /// Tickets that the player has just got fly in from this point of the screen.
    void addAdd_in(engine::Point from, int tickets);

    engine::NodePtr root;

private:
    void moveOntoDisc();
    FeatureId event{};
    engine::TimelinePtr timeline;
};
