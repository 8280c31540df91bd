// The treasure wheel: one purchase turns two wheels. The left one wins coins, the right one packs of five cards; a
// field of the right one that has paid once pays a hundred from then on. Field 0 does so from the beginning.
//
// Here are the rules. Whatever is won belongs to the player in the frame of the press; the screen
// (TreasureWheelScreen.h) turns its wheels afterwards. A spin that is paid for waits as long as it has to: until then
// the wheel stays at home.
#pragma once

#include <optional>
#include <vector>

#include "shell/Feature.h"

extern const Feature treasureWheel;

namespace treasure {

constexpr int product = 12; // a spin
constexpr int fields = 8;
constexpr const char* changed = "treasure_wheel_changed";

/// A new run, unless a spin still waits.
void begin();

/// Once, for who doesn't know it yet.
bool HoorayShow();
void OdrShowed();

Item leftPrize(int field);
Item rightPrize(int field); // as it pays now
bool isLevel(int field);    // it pays a hundred
int getSessionCount();      // so many do

/// The first three spins win on a new field each: until then none can pay a hundred.
bool isLocked();

/// A spin is paid for, and waits.
bool hasWorry();
void buy();
void paid(const Product&);

struct Spin {
    int left, right; // the fields
    std::vector<Item> goods;
    bool claims; // the right field pays a hundred from now on
};
std::optional<Spin> spin();

} // namespace treasure
