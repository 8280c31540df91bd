// The wheel of every event that spins: eight fields on a disc that turns, and a pointer above them. Which field wins is
// decided by the event's rules, and the prize is the player's before the wheel turns:
//
//     wheel = prizeWheel(find(panel, res::wheel_place, res::group));
//     wheel->spin(won.field, 6, [this, won] { show(won); });
//     tell(6);                                  // a tap brings it to its end at once
//
// Its layout is the piece `prize_wheel` of resources/layouts/shared/wheel.layout; a `wheel_prize` on it is a prize that
// code fills like any tile (player/Rewards.h). Sounds are the event's own.
#pragma once

#include "engine/core/Node.h"

class PrizeWheel : public engine::Node {
public:
    static constexpr int fields = 8, apart = 45; // degrees from one to the next

    using Node::init;
    bool init(const engine::NodePtr& drawn);
    /// Brings a field, 0 to 7, under the pointer, at once or in so many seconds.
    void turnTo(int field, engine::Seconds takes = 0);
    /// Twelve rounds, and then the field shines under the pointer.
    void spin(int field, engine::Seconds takes, std::function<void()> stopped);
    void setShining(bool);

private:
    void click();
    engine::NodePtr disc, marker, pointer;
    int passed = 0; // the last field that the pointer has touched
};

inline std::shared_ptr<PrizeWheel> prizeWheel(const engine::NodePtr& drawn) {
    const auto wheel = engine::create<PrizeWheel>(drawn);
    drawn->add(wheel);
    return wheel;
}

/// For a screen with a board beside its wheel: on a tablet the wheel makes room for it.
void makeRoomBesideWheel(const engine::NodePtr& panel);
