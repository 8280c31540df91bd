// The Santa climb: a tower of presents, thirty steps high, which the panda climbs in as many tries as it takes
// (Climb.h). Four gifts stand beside it; with each one that it reaches, Santa's pack holds more. The third pack that is
// bought brings two jokers, closes the door to the packs for ten hours, and the tower begins anew.
//
// Here are the rules. A step counts, and its coins are paid, in the frame in which the panda lands; the screens
// (SantaScreen.h) show it afterwards.
#pragma once

#include <array>
#include <vector>

#include "shell/Feature.h"

extern const Feature santaClimb;

namespace santa {

constexpr int top = 30;
inline constexpr std::array gifts{6, 13, 21, top}; // their steps
constexpr const char* changed = "santa_climb_changed";

/// A new run.
void begin();
/// A climb that was under way brings its one thing more; its coins have come with the steps.
std::vector<Item> end();

// ---- Tickets: each pays for a climb
extern const Counter tickets;
Plays worth(int tickets);

// ---- The tower
int step();
int reached(); // gifts, 0 to 4
bool atTop();
/// Takes a ticket. False without one, and at the top.
bool start();

struct Landing {
    int coins = 0;     // the player's already
    bool gift = false; // it is reached
};
/// The panda has climbed a step.
Landing land();

struct Won {
    std::vector<Item> goods; // the player's already; nothing when the climb has brought nothing to show
    bool gift = false;       // Santa's pack holds more than before
};
/// The climb is over. To have reached a gift brings one thing more.
Won endClimb();
/// From the bottom again. Packs that were bought still count.
void startAgain();

// ---- Santa's pack
constexpr int pack = 72, packs = 3; // its product; so many bring the jokers
constexpr Item forPacks{item::joker, 2};
const std::vector<Item>& inPack(int gifts);
Product packNow();
void orderPack();
void paid(const Product&);
/// Towards the jokers.
int bought();
/// Seconds until packs are sold again; 0 when they are.
int doorLeft();

int lesson();
void setLesson(int);

} // namespace santa
