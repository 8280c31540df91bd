// Egg smash: ten eggs on a stage, and ten prizes that come out of them in an order which is drawn when a round begins,
// whichever egg is smashed. The grand prize ends the round; every fifth round has richer ones.
//
// Here are the rules. Whatever the player gets is theirs in the frame of the smash, and so is the next round; the
// screen (EggScreen.h) shows it afterwards.
#pragma once

#include <vector>

#include "shell/Feature.h"

extern const Feature eggSmash;

namespace eggs {

constexpr int count = 10; // eggs and prizes of a round
constexpr const char* changed = "egg_smash_changed";

/// A new run.
void begin();
/// The hammer that is ready smashes an egg.
std::vector<Item> end();

// ---- Tickets
extern const Counter tickets;
Plays worth(int tickets);

// ---- The stage
int round();   // from 1
bool isRich(); // its prizes
int nextRichRound();

/// What stands for a prize: prize 0 is the grand one.
Item prize(int which);
bool isTaken(int prize);
bool isBroken(int egg);

// ---- A smash costs tickets, and then needs an egg. The hammer stays ready however long that takes
bool hasWorriedTicket();
bool isArmed();
void arm();

struct Smash {
    int prize;
    std::vector<Item> goods; // the player's already
    bool endsRound;
};
/// Nothing comes out of a broken egg, or without the hammer: then there are no goods.
Smash smash(int egg);

// ---- The shop: one bundle after the other, in a fixed order. Most are free
struct Bundle {
    int product; // 0: free
    std::vector<Item> goods;
};
/// The one that can be had now, and those behind it.
Bundle bundle(int ahead = 0);
/// It is free, and lies behind one that was paid for: so it stays there in the next run.
bool bundleWaits();
/// Takes a free one, which is the player's then; or asks the phone's shop for the other ones. Gives what the player has
/// got now.
std::vector<Item> takeBundle();
/// What a purchase brings that was never ordered here: the first bundle that is this product.
Product anyOf(int product);
/// It opens the next one.
void paid(const Product&);

/// How much of the event the player knows.
int lesson();
void setLesson(int);

} // namespace eggs
