// The treasure express: a light runs round a ring of twelve prizes, and the one on which it stops goes into the next of
// the train's four wagons. A full train can be bought as it stands, or emptied for another try. Two runs in turn differ
// in their amounts and their price.
//
// Here are the rules. A wagon is loaded in the frame of the press, and a train that is paid for is empty at once; the
// screen (ExpressScreen.h) lets the light run and the train leave afterwards.
#pragma once

#include <optional>
#include <vector>

#include "shell/Feature.h"

extern const Feature treasureExpress;

namespace express {

constexpr int price = 10; // tickets for a spin
constexpr int slots = 12, wagons = 4;
constexpr const char* changed = "treasure_express_changed";

/// A new run.
void begin();
extern const Counter tickets;

Item prize(int slot);
/// Where the light stands.
int litSlot();

int loaded(); // wagons
inline bool isFull() {
    return loaded() == wagons;
}
/// What they carry, the first one first.
std::vector<Item> load();

struct Spin {
    int steps; // of the light, from where it stood
    int slot;
};
/// Nothing without enough tickets, or with a full train. One wagon in four always carries coins.
std::optional<Spin> spin();

constexpr int refreshPrice = 2000;
int freeRefreshes();
/// Empties a full train, for coins when it isn't free. False when that can't be.
bool refresh();

/// Asks the phone's shop for all that is on a full train.
void buy();
int product();
/// What a purchase brings that was never ordered here: the first prizes, in runs of an even number (0) or an odd one.
Product anyTrain(int ofKind);
/// The train leaves, unless it carries others by now.
void paid(const Product&);

} // namespace express
