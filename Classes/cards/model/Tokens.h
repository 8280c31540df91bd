// Timed events put their tokens on table cards when a level starts; whoever plays the card gets them.
#pragma once

class CardTable;

/// In this order they are placed, and picked up again.
enum class TokenEvent {
    merge,
    magicPair,
    runner,
    wishWheel,
    treasureExpress,
    roulette,
    snowman,
    pandaVisit,
    eggSmash,
    pandaMaze,
    santa,
    decorateHome,
    bingo,
    openBox,
    farm,
};

void placeEventTokens(CardTable&);
