// Everything that a player can win, own and spend, by its number. Rewards, prices and stored counts use the numbers, so
// they stay as they are. What each of them is stands in a row of player/ItemTable.cpp.
#pragma once

namespace item {

enum GameItem : int {
    // ---- used in a level
    joker = 0,
    fiveCards = 1,
    undo = 2,
    // ---- chosen before a level; the next four are the same, free for a while
    lightning = 3,
    wand = 4,
    dice = 5,
    twoJokers = 6,
    lightningTime = 7,
    wandTime = 8,
    diceTime = 9,
    twoJokersTime = 10,

    coins = 11,
    lifeRefill = 12,
    livesTime = 13, // as many lives as wanted, for a while
    monopolyDice = 14,
    levelCoinTime = 15, // won levels pay twice, for a while
    runnerTicket = 16,
    pairTicket = 17,
    dreamDice = 18,
    dreamBonus = 19,
    freeDrop = 20, // of the jackpot's balls

    // ---- coins too: only their pictures are richer
    coinStack = 21,
    coinBag = 22,
    bigCoinBag = 23,

    // ---- found on boards
    wildcard = 24,
    timeGift = 25,
    ticket = 31,
    cash = 33,
    balloon = 34,
    map = 59,

    // ---- for good, in percent
    moreCoins = 26,
    fasterLives = 27,
    levelChestCut = 28,
    starChestCut = 29,
    allBonuses = 30, // these four at once

    journeyDice = 32,

    // ---- the merge board's
    wildBlue = 35,
    wildGreen = 36,
    wildPurple = 37,
    piggy = 38,
    secondPiggy = 39,
    thirdPiggy = 40,
    fourthPiggy = 41,
    mixedBag = 42,
    secondMixedBag = 43,
    thirdMixedBag = 44,
    mergeChest = 45,
    secondMergeChest = 46,
    thirdMergeChest = 47,
    ruby = 48,
    wildChest = 49,
    secondWildChest = 50,
    thirdWildChest = 51,

    // ---- the events' tickets
    pandaHome = 52,
    hammer = 53,
    goldenEgg = 54, // these two hold several things
    paintedEgg = 55,
    pandaMaze = 56,
    mazeMoves = 57,
    pumpkin = 58,
    candy = 60,
    santa = 61,
    decorateHome = 62,
    bingo = 63,
    openBox = 64,
    crown = 65,

    bananas = 66, // the runner's

    farmExperience = 67,
    farmCash = 68,

    jigsawDice = 69,
};
constexpr int count = 70;

constexpr bool isCoins(GameItem id) {
    return id == coins || id == coinStack || id == coinBag || id == bigCoinBag;
}

} // namespace item

using item::GameItem;

/// So many of something.
struct Item {
    GameItem item;
    int count;

    static constexpr int most = 10'000'000; // that anything pays: a stored reward of more is damaged
};
