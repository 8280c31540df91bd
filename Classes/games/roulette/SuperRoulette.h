// The super roulette: thirty tickets turn a wheel on which every field wins. After every second turn another wheel is
// for sale, which pays ten times as much.
//
// Here are the rules. What a turn wins is the player's in the frame of the press, or in that in which the purchase
// arrives; the screens (RouletteScreen.h, RoulettePopups.h) turn their wheels afterwards.
#pragma once

#include <optional>

#include "shell/Feature.h"

extern const Feature superRoulette;

namespace roulette {

constexpr int price = 30; // tickets for a spin
constexpr int sectors = 8;
constexpr const char* changed = "super_roulette_changed";

constexpr int product = 47; // a turn of the other wheel

/// A new run.
void begin();

extern const Counter tickets;

/// Now and then, when there are tickets for a spin.
bool HoorayShow();
void OdrShowed();

Item prize(int sector);
Item tenfold(int sector);

/// The sector that has won; nothing without enough tickets.
std::optional<int> spin();

constexpr int spinsToTenfold = 2;
/// Since the last wheel for sale was turned or refused, at most as many as it takes.
int spins();
inline bool hasTenfold() {
    return spins() == spinsToTenfold;
}
void refuseTenfold();
void buyTenfold();
/// Turns it, and says where it stops.
void paid(const Product&);
int paidSector();

/// How much of the event the player knows.
int lesson();
void setLesson(int);

} // namespace roulette
