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
    /// For a button that sells: `pay` says whether it has, and then a second tap of the same thumb buys nothing more.
    void onPay(const ButtonPtr&, std::function<bool()> pay);
};
