// The streak bar of the level: a row that fills with the cards played without a draw, and pays when it is full.
#pragma once

#include <vector>

#include "cards/model/Luck.h"

class StreakRow {
public:
    enum class Reward { coins, stockCards, jokers };
    static constexpr int jokerMark = 7;
    static constexpr int coins = 100; // a reward of these

    /// A new attempt: empty, with its first reward.
    void reset(Luck&);
    /// A card of type `t` was played. True when that fills the row: it pays, and until next() nothing else counts.
    bool mark(int t);
    /// The last card was taken back.
    void unmark();
    /// The player drew from the stock.
    void clear();
    /// Begins the next row.
    void next(Luck&);

    Reward reward() const { return pays; }
    /// Slots of this row: four for coins, else five.
    int target() const { return pays == Reward::coins ? 4 : 5; }
    /// What has been played, first to last: suit + 1, `jokerMark`, or another kind + 1. The bar fills from the right.
    const std::vector<int>& marks() const { return filled; }
    /// 4 for a row of one suit, 2 for one colour; jokers fit everywhere.
    int multiplier() const;

private:
    void choose(Luck&);

    int cycle = 0;
    Reward pays = Reward::stockCards;
    bool full = false;
    std::vector<int> filled;
};
