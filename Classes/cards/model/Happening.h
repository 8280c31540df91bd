// What the card table has to tell whoever watches it. A happening begins now; the rules already reckon with its result,
// so a screen may animate it, hurry it or leave it out. `seconds` is how long it has before the next one builds on it.
#pragma once

#include "engine/core/Geometry.h"

enum class What {
    sound, // nothing to see

    // The table
    starts,       // a new attempt: every card shown so far is history
    deals,        // table `number`: its cards fly in, each CardTable::dealDelay after this
    turnsUp,      // `card` is free and shows its face
    turnsDown,    // it is covered again
    changes,      // it wears something else now: show its record as it is
    becomesJoker, // it is a joker now
    refuses,      // it can't be played: it shakes its head

    // The waste
    plays,     // `card` jumps from the table to the waste; by way of collector `other`, if there is one
    draws,     // the first stock card turns over onto the waste
    lands,     // `card` lies on the waste and hides what is below it
    feeds,     // waste card `card` is thrown at `other` and used up
    takesBack, // undo: `card` returns to the table
    putsBack,  // undo: `card` returns to the front of the stock

    // The stock; its other cards move up or make room, whatever it is that changes
    arrives,     // `card` appears in the row after `seconds`
    jumpsIn,     // `card` jumps in from the middle of the table
    fliesIn,     // `card` flies in from the streak bar, after `seconds`
    giftCard,    // `card`, number `number` of a gift, shows itself above the table, after `seconds`, then jumps in
    colourJoker, // booster: `card` jumps in from above the table, the red one first
    spoils,      // `card` is spoilt by a generator and falls

    // What a move brings
    comboCoins, // `number` coins over `card`
    coinBag,    // `number` coins fly from `card` to the purse
    token,      // event `other`: `number` tokens fly from `card` to their counter
    questMark,  // `card` counts for the quest: `number` points
    keyFlies,   // from `card` to the counter
    keyArrives, // `number` are still on the table
    streakMark, // the streak bar has a new mark
    streak,     // it looks different altogether
    streakPays, // the row is full: its reward, `number` times, leaves the bar

    // What cards wear
    hourglass, // `card`'s turns over: one move less
    wheat,     // is cut
    leaf,      // falls
    flowers,   // blow away
    drift,     // its rank moves on
    flip,      // shows its other face
    mirror,    // the waste card's face flies over to `card`
    snow,      // it snows on `card`: one play less
    snowball,  // number 0 or 1 flies from `card` to `other` ...
    freezes,   // ... which is in ice
    iceBreaks,
    medusa,    // stares: one play less
    stone,     // `card` turns to stone, or a layer breaks off: `number` are left
    bomb,      // ticks
    explodes,  // the level is lost
    defused,   // the bomb jumps off the table
    generator, // counts; `number` is left
    fires,     // its shot flies to the first stock card
    generatorEnds,
    bonusFlies, // in time: from `card` to `other`, to make it a joker
    bonusEnds,  // `card`'s time is up
    woodpecker, // flies from `card` to `other` and pecks
    falls,      // `card` falls off the table

    // Special cards
    erupts,     // volcano `card` flies to the middle and throws `number` rocks
    rock,       // falls towards `card` ...
    rockHits,   // ... and lies burning on it
    pulls,      // magnet `card` flies to the middle and pulls `number` cards
    faces,      // `card` turns towards magnet `other`
    pulled,     // `card` flies into it
    clicks,     // it has arrived
    effectEnds, // volcano or magnet `card` is done and fades
    catcher,    // throws its hat at mole `other`
    moleCaught,
    windmill, // flies to the middle and spins
    paysOut,  // `card` flies to the middle and adds `number` cards to the stock; a dice rolls first
    paidOut,  // it fades
    opens,    // gift `card` flies to the middle and opens
    counts,   // a countdown card: one play less
    strikes,  // it strikes `number` cards
    struck,   // `card` is struck
    collects, // collector `card` has taken a card; it misses `number` more
    pours,    // from `card` into bottle `other`
    fills,    // bottle `card` is filled to `number` of 3
    splash,   // from bottle `other` towards `card`

    // Boosters
    lightning,  // strikes `card`; or nothing, if there is no card that it could
    jokerSeeks, // a joker appears and settles on `card`; or stays, if there is none
    diceRolls,  // dice card `card` appears in the middle, rolls, and pays out `number` cards
    dropsJoker, // joker `card` jumps from its button to the waste

    // Help
    hint, // a hand points at `card`
    hintEnds,
    missed,  // the player drew although `card` could have been played: it waves
    noMoves, // nothing on the table fits: the joker button jumps
    lesson,  // a moment for the guide: Lesson `number` about `card`, and `other`

    // The end
    wins,       // the last card has left: `number` coins for the cards left in the stock. Effects may still play
    celebrates, // everything lies still
    bonus,      // `card`, left in the stock, rises and brings `number` coins
    winOver,    // time for the win screen
    lost,       // time for the lose screen
};

/// What the guide can explain when it comes up; whether it still has to is its own business.
enum class Lesson {
    firstMove,
    draw,
    missedMove,
    streakBar,
    locked,
    bomb,
    coins,
    mole,
    moleCatcher,
    magnet,
    medusa,
    stone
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
