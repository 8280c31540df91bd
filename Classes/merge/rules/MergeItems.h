// Everything that can lie on the merge board, and all that is fixed about it: how far its kind goes, what comes out of
// it, what it sells for. Rules only; what lies on the board just now is told by MergeBoard.h.
//
// Two equal things make the next level of their kind. Most kinds are chains that players build up, and open one after
// the other; the rest comes out of boxes and shops.
#pragma once

#include <array>
#include <compare>
#include <functional>
#include <span>
#include <string>

#include "shell/GameItem.h"
#include "shell/Words.h"

namespace merge {

/// Stored games know them by these numbers: a new one comes last.
enum MergeItemType : int {
    nothing = 0,
    sand = 1,
    chair,
    coconut,
    flower,
    food,
    building,
    vacation,
    tasty,
    shell,
    apparel,
    swimring,
    seaside,
    treasure, // at level 6 a chest that a cookbook opens
    adventure,
    magicStone,
    money,
    toolhouse, // these three give things, rest for hours, and give again
    printer,
    safetybox,
    alarmClock,
    funnel,
    coinHeap,  // pays coins
    blueStone, // at level 4 the stones copy other things
    greenStone,
    violetStone,
    coinPig, // boxes: they give what is in them, and are gone
    gemChest,
    backpack, // ... and this one is locked for a while at first
    cookbook,
    kinds // so many, with nothing
};

} // namespace merge
using merge::MergeItemType;

/// What a thing is; nothing at all is {0, 0}.
struct MergeItemData {
    int type = 0, level = 0;
    auto operator<=>(const MergeItemData&) const = default;
    explicit operator bool() const { return type > 0; }
};

namespace merge {

constexpr int topOfAll = 16;
/// The last level of a kind; 0 for a number that is none.
int topLevel(int type);
/// What a single one is called.
Words nameOf(int type);
/// Its page in the album, from 1 on, and what stands above that; 0 for what the album doesn't collect.
int pageOf(int type);
Words titleOf(int type);
/// Those that can turn up by chance. Finished pictures of the build track bring more.
std::span<const int> openChains();
/// One of them, by chance, that goes as far as this level.
int anyChain(int level = 1);
/// From any of them on, the first one that is right; 0 when none is.
int chainWhere(const std::function<bool(int type)>& is);
/// A kind that exists, at a level that it has; else nothing. For what comes out of a stored game.
MergeItemData known(MergeItemData);
/// Empty for nothing.
std::string picture(MergeItemData);

// ---- Things that others come out of
struct Generator {
    struct Product {
        MergeItemData item;
        int weight = 0;
    };
    struct Need {
        MergeItemData item;
        int count = 0;
    };
    MergeItemData item;
    int charges;               // so many things come out
    int rests;                 // seconds: until it gives again, or until a locked box opens
    int skipPrice;             // rubies, for the whole rest
    bool locked;               // at first
    bool stays;                // when it is empty; else it is gone then
    std::array<Need, 2> needs; // have to be put into it before anything comes out
    std::array<Product, 9> products;

    int needed() const { return needs[0].count + needs[1].count; }
    /// One of its products, by chance.
    MergeItemData draw() const;
};
/// Null for what gives nothing.
const Generator* generator(MergeItemData);

// ---- Merging
/// What two of them make. The top of a chain leads on to any longer one, if there is one; else it is nothing.
MergeItemData merged(MergeItemData);
/// Whether two of them make anything.
bool canMerge(MergeItemData);
/// The top of a chain whose twin makes a surprise.
bool leadsOn(MergeItemData);
/// Making one of these brings another one, in a bubble.
bool comesTwice(MergeItemData);
/// The highest level that a stone copies; 0 when it isn't one that copies.
int copiesUpTo(MergeItemData);

// ---- Coins, by level
int sellPrice(int level);
int bubblePrice(int level);
int coinsIn(int level); // a heap of coins

/// The thing on the board that a reward stands for; nothing when it stands for none.
MergeItemData onBoard(GameItem);

} // namespace merge
