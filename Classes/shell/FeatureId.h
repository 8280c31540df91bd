// The features of the game that the level, its end and the purse have to tell apart. What each brings stands in
// Feature.h.
#pragma once

enum class FeatureId {
    // These put tokens on the cards of a level. In this order their counters stand there, one below the other.
    magicPair,
    runner,
    merge,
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
    // These don't. What a won level means to them happens in this order, after those above.
    chests,
    monthlyQuest,
    tournament,
    villa,
    pass,
    quest,
    shellClimb,
    jackpot,
    monopoly,
    dreamBoard,
    jigsaw,
    journey,
    magicalSale,
    carRace,
    piggyBank,
    // These only stand around the levels.
    freeCoins,
    doubleReward,
    rateUs,
    levelCoins,
    dailyReward,
    welcomePack,
    rotatingSale,
    flowerSale,
    wonderDeals,
    treasureWheel,
    rewardPass,
    count
};
constexpr int tokenFeatures = int(FeatureId::farm) + 1;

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
