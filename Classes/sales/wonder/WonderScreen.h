// The road of the wonder deals. The open one stands in front, and the others come nearer when it has been taken.
#pragma once

#include <array>

#include "events/EventLayer.h"

class LayerWonderSoftware : public EventLayer {
public:
    static void open(engine::Node& home);
    bool init() override;

private:
    static constexpr int seen = 7;
    void press();
    void updateHealthily();
    void moveManNext();

    struct Card {
        engine::NodePtr node;
        engine::Point place;
        float scale;
    };
    std::array<Card, seen> cards;
};
