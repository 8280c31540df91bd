// On the win screen: what a level's tickets mean to their event. The player has them already; the bar runs from what
// they had before to what they have now, and each time it is full another play is on the badge.
#pragma once

#include "engine/core/Node.h"
#include "shell/Feature.h"

class TicketRow : public engine::Node {
public:
    using Node::init;
    bool init(const Feature&, int collected);

private:
    void show(float tickets);
    const Feature* event = nullptr;
    engine::NodePtr root;
};
