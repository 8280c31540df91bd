// The features of the game that the level, its end and the purse have to tell apart: see FeatureList.inc. What each
// brings stands in Feature.h.
#pragma once

enum class FeatureId {
#define FEATURE(name, run, row) name,
#include "shell/FeatureList.inc"
#undef FEATURE
    count
};
constexpr int tokenFeatures = int(FeatureId::farm) + 1;

/// How a timed event puts its tokens on the cards of a level.
struct CardTokens {
    int cards = 5;           // on so many; 0 for none
    int least = 0, most = 6; // ... so many each
    int total = 0;           // or they share so many, each at least one
    int (*each)() = nullptr; // or so many each, as it is just now
    bool again = false;      // may choose the same card twice; the later number counts
};

/// What the adventure pass may count, by its own numbers.
enum class PassTask {
    fewLevels = 0, // a won level counts for both of these
    manyLevels = 1,
    thirdSuit = 2,
    secondSuit = 3,
    firstSuit = 4,
    fourthSuit = 5,
    fullStreak = 6,
    cardLeftInStock = 7,
    coinOfLevel = 8,
    blackCard = 9,
    redCard = 10,
    jokerDropped = 11,
    fiveMoreCards = 12,
    count
};
