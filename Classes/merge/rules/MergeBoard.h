// The merge board: nine columns and seven rows of cells. The chest stands on four of them at the lower right, so there
// are 59. Rules only; no node.
//
// Screens ask what lies where, call a step when the player acts, and redraw when they hear `changed`. A step is whole:
// what it costs, moves and brings is stored together, in the frame of the call. Its answer says what has happened, for
// the screen to show.
//
//     if (const auto drop = merge::drop(from, to); drop.what == merge::Fit::merges) burst(to, drop.made);
//
// Cells are counted row by row from the upper left, as those of a Grid.
#pragma once

#include <array>
#include <utility>
#include <vector>

#include "merge/rules/MergeItems.h"

namespace merge {

constexpr const char* changed = "merge_plate_data_change";

constexpr int columns = 9, rows = 7, cells = columns * rows, nowhere = -1;
constexpr bool usable(int cell) {
    return cell >= 0 && cell < cells && !(cell % columns > 6 && cell / columns > 4);
}

/// What lies on a cell, or in the storage, with all that belongs to it.
struct Thing {
    MergeItemData item;
    int charges = 0;            // so many things come out of it
    int full = 0;               // when an empty one gives again, by the game clock
    bool closed = false;        // nothing can be put into it
    std::array<int, 2> putIn{}; // of what it needs
    int bursts = 0;             // when the bubble around it does; 0: there is none

    bool operator==(const Thing&) const = default;
    explicit operator bool() const { return bool(item); }
    /// As it comes into the world.
    static Thing fresh(MergeItemData);
    /// In a stored game: what was written down about one that gives others.
    void recall(int charges, int full, bool closed, std::array<int, 2> putIn);

    /// The thing still has to be put into it so many times; 0 when it doesn't take it.
    int needs(MergeItemData) const;
    bool hungry() const; // it needs anything at all
    /// Touching it again brings something.
    bool gives() const { return charges > 0 && !hungry() && !bursts; }
    int secondsToFull() const; // while it is empty or locked
    int secondsToBurst() const;
};

using Things = std::array<Thing, cells>;
const Things& things();
const Thing& at(int cell);
int freeCells();
/// So many of it lie on the board, without those in bubbles.
int count(MergeItemData);
/// Two cells each whose things can be merged.
std::vector<std::pair<int, int>> twins();

// ---- One thing is dropped on another
enum class Fit {
    no,    // it goes back
    moves, // or the two change places
    merges,
    copies, // a stone becomes what it was dropped on
    feeds,  // it is put into the other one
};
/// What would happen.
Fit fit(int from, int to);
struct Drop {
    Fit what = Fit::no;
    MergeItemData made = {};
    int twin = nowhere; // a second one floats here in its bubble, for a minute
};
Drop drop(int from, int to);

// ---- A thing is touched again
struct Given {
    int coins = 0; // from a heap of coins, which is gone
    MergeItemData item = {};
    int cell = nowhere; // where it has come to lie
};
/// Nothing comes out while no cell is free.
Given use(int cell);

// ---- What the bar below the board offers
/// In coins; 0 for what can't be sold.
int price(int cell);
int sell(int cell); // gives the coins that it brought
/// In rubies, for a thing that is empty or locked.
int wakePrice(int cell);
bool wake(int cell); // false when there are too few rubies
/// Frees what floats in a bubble, for coins; false when there are too few.
bool buyBubble(int cell);

constexpr int videosForBubbles = 2; // a day
constexpr const char* bubbleVideosChanged = "daily_merge_reward_item_times_change";
int bubbleVideos(); // watched today
/// Frees it for a video. The bubble waits until that is over.
void watchForBubble(int cell);
void bubbleVideoWatched();

// ---- Time passes: bubbles burst, empty things fill up. Whoever shows the board calls it once a second
void refresh();

// ---- For the other rules
struct Placed {
    MergeItemData item;
    int cell;
};
/// Puts these on free cells, by chance, as far as there are any.
std::vector<Placed> place(const std::vector<MergeItemData>&);
/// Takes one off the board; false when there is none.
bool remove(MergeItemData);
/// Takes what lies on a cell, as it is.
Thing lift(int cell);
/// Puts it on the first free cell; gives that.
int lay(const Thing&);
/// A new period: some things to begin with.
void deal();

// ---- What waits for room on the board: rewards
std::vector<MergeItemData> waiting();
void await(MergeItemData);
/// As many as have room come to the board, the first ones first.
std::vector<Placed> letIn();

} // namespace merge
