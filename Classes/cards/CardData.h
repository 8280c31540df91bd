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
#define FIELD(name, layout, does) int name = 0; // what it wears
#include "cards/CardFields.inc"
    bool anySuit = false;      // the file names none: one is chosen when the card turns up
    std::vector<int> o;        // the cards that lie on this one
    std::vector<int> inversed; // the two faces of a two-faced card: suit x 13 + rank
    float x = 0, y = 0;        // from the middle of the table
};

/// All that a card can wear, to be walked through: CardFields.inc says what the words mean.
struct CardField {
    const char* name;
    const char* layout;
    int CardData::*value;
    enum Does { covers, blocks, carried, counts } does;
    bool inFiles;
};
constexpr CardField cardFields[] = {
#define FIELD(name, layout, does) {#name, #layout, &CardData::name, CardField::does, true},
#define STATE(name, layout, does) {#name, #layout, &CardData::name, CardField::does, false},
#include "cards/CardFields.inc"
};
