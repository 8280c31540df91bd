// What the card table has to tell whoever watches it. A happening begins now; the rules already reckon with its result,
// so a screen may animate it, hurry it or leave it out. `seconds` is how long it has until the next one builds on it.
#pragma once

#include "engine/core/Geometry.h"

enum class What {
    sound, // nothing to see

    // The table
    starts,       // a new attempt: every card shown so far is history
    deals,        // table `number`: its cards fly in, each `dealDelay` after this
    turnsUp,      // `card` is free and shows its face
    turnsDown,    // it is covered again
    changes,      // its record has changed: show what it wears now
    becomesJoker, // `card` is a joker now
    refuses,      // it can't be played: it shakes its head

    // The waste
    plays,     // `card` jumps from the table to the waste; by way of collector `other`, if there is one
    draws,     // the first stock card turns over onto the waste
    lands,     // `card` lies on the waste and hides what is below it
    feeds,     // waste card `card` is thrown at `other` and is used up
    takesBack, // undo: `card` returns to the table
    putsBack,  // undo: `card` returns to the front of the stock

    // The stock. Whenever it changes, its other cards move up to their places.
    arrives, // `card` appears in the row after `seconds`
    jumpsIn, // it jumps in from the middle of the table

    // What a move brings
    comboCoins, // `number` coins over `card`
    missed,     // the player drew although `card` could have been played: it waves
    hint,       // a hand points at `card`
    hintEnds,

    // The end
    wins,    // the last table is clear: `number` coins for the cards left in the stock
    bonus,   // `card`, left in the stock, pays its `number` coins
    winOver, // time for the win screen
    lost,    // time for the lose screen
};

constexpr int noCard = -1;

struct Happening {
    What what;
    int card = noCard;
    int other = noCard;
    int number = 0;
    engine::Seconds seconds = 0;
    const char* sound = nullptr; // to be played with it
};
