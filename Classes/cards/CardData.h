// One card as a level file describes it. The short names are those of the files, which level designers write by hand.
#pragma once

#include <vector>

/// What `t` says: 0 to 3 is the suit of an ordinary card (0 and 1 red, 2 and 3 black), anything else a special kind.
namespace kind {
#define KIND(name, number) constexpr int name = number;
#include "cards/CardKinds.inc"
#undef KIND

struct Kind {
    const char* name;
    int number;
};
constexpr Kind all[] = {
#define KIND(name, number) {#name, number},
#include "cards/CardKinds.inc"
#undef KIND
};
constexpr int firstCollector = blackCollector; // from here on, no level file has them
} // namespace kind

constexpr int openRank = -1; // chosen when the card turns up
constexpr int wild = 100;    // the rank that fits every card of its suit

struct CardData {
    int id = 0; // within its table; other cards name it in their "o"
    int num =
        openRank; // rank, 0 (ace) to 12 (king); `openRank`, `wild`; what an add-stock card adds; a magnet's colour
    int t = 0;    // suit, or one of the kinds above
    int r = 0;    // degrees
    int z = 0;    // height on the table
    int i = 0;    // its turn when the table is dealt
    int l = 0;    // 1: locked by wheat, until it is fed a waste card
    int b = 0;    // a bomb: moves left
    int s = 0;    // an hourglass: can't be played before it has run out
    int g = 0;    // carries coins
    int fl = 0;   // under flowers: can't be played until a windmill blows
    int st = 0;   // medusa: plays left before it turns to stone
    int medusaState = 0;       // layers of stone
    int var = 0;               // its rank drifts with every move: 1 up, 2 down
    int w = 0;                 // a woodpecker sits on it
    int tu = 0;                // collects this many cards of a colour: odd black, even red
    int sn = 0;                // a countdown card's moves left
    int sf = 0;                // snow: plays left before it throws snowballs
    int iceState = 0;          // frozen
    int ti = 0;                // seconds in which it is worth a joker
    int cl = 0;                // layers of leaves, each fed a waste card
    int mirrorState = 0;       // a mirror: takes the face of the waste card
    int h = 0;                 // a generator: moves left before it spoils a stock card
    bool anySuit = false;      // the file names none: one is chosen when the card turns up
    std::vector<int> o;        // the cards that lie on this one
    std::vector<int> inversed; // the two faces of a two-faced card: suit x 13 + rank
    float x = 0, y = 0;        // from the middle of the table
};
