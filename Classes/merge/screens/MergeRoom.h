// A screen that opens over the merge board: its name, the player's coins, and the way back to the board. Orders, album,
// storage and the pictures to build are such rooms.
//
// Their layouts are made of the piece `merge_room` (resources/layouts/games/merge_rooms.layout).
#pragma once

#include "events/EventLayer.h"

class MergeRoom : public EventLayer {
public:
    using EventLayer::init;
    bool init(int layout, Words itsName);

protected:
    /// Where the part `place` stands there, from the middle: it has less room, and no company.
    void onTablet(float x, float scale);
    /// What a button that costs coins does: it counts once the button has stood still for a second, as a tap is often
    /// meant for what stood there before.
    void onPay(const ButtonPtr&, std::function<void()>);
    /// The price has changed, or the button stands elsewhere.
    void moved();

private:
    double counts = 0; // presses, from this time on
};
