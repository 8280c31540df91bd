// The wish wheel's screen: the wheel on the left, and on the right the pack that grows with it.
#pragma once

#include "events/EventLayer.h"
#include "events/PrizeWheel.h"
#include "games/wheel/WishWheel.h"

class BottomWishWheel : public EventLayer {
public:
    static void open(engine::Node& home);
    /// Shows what was in the pack, and that the wheel goes on.
    static void thank(engine::Node& scene, const Product& pack);
    bool init() override;

private:
    void updateHealthily();
    void showPack();
    void showPrice();
    void press();
    void spin(const wheel::Spin&);
    void stop(const wheel::Spin&);
    void fly();
    void raise();

    engine::NodePtr stand; // all of the wheel
    std::shared_ptr<PrizeWheel> disc;
    engine::NodePtr plate; // with the percents of the pack
};

/// After the pack the wheel begins anew.
class LayerFractalWheelTranslateSpining : public Popup {
public:
    bool init() override;
};
