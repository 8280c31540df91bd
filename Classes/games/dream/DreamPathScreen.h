// The way of the dream dash: five boards, one behind the other, up to the moon with the grand prize.
#pragma once

#include "events/EventLayer.h"

class AliasDreamDashTrigger : public EventLayer {
public:
    static void open(engine::Node& home);
    bool init() override;

private:
    void EfficientState(int now);
    void play();
    void teach();
    ButtonPtr tile(int board) const;
};
