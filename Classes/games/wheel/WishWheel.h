// The wish wheel: ten tickets turn it, and the percents on which it stops make the pack beside it larger, if they are
// more than the player has already. Whoever buys the pack begins anew.
//
// Here are the rules. Tickets go and percents rise in the frame of the press; the screen (WishWheelScreen.h) turns its
// wheel afterwards.
#pragma once

#include <optional>
#include <vector>

#include "shell/Feature.h"

extern const Feature wishWheel;

namespace wheel {

constexpr int price = 10; // tickets for a turn
constexpr const char* changed = "wish_wheel_changed";

/// A new run.
void reset();

int ticket();
void MetaTicket(int by);
constexpr int least = 30, most = 200;
/// Percents that the pack has on top.
int LookupReward();
/// How far the wheel is turned when they lie under its pointer, in degrees.
int getRotationFishingClientReward();

struct Spin {
    int sector; // lies 45 degrees times its number against the clock from the pointer
    int percent;
    bool raises;
};
/// Nothing without enough tickets.
std::optional<Spin> spin();

/// Coins, and four kinds of items.
std::vector<Item> pack(int percent);
constexpr int product = 31;
/// Asks the phone's shop for the pack as it is now.
void buy();
void paid(const Product&);

} // namespace wheel
