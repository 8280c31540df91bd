// Most cards get their rank when they turn up. This is how it is chosen, and how the game helps the player in front of
// it after losses, and hinders who wins in a row.
#pragma once

#include <vector>

#include "cards/model/Outside.h"

class CardTable;

/// Fixed when an attempt starts.
struct Difficulty {
    float helpPercent = 0;     // up to level 25: the chance of a helpful rank
    int difficultyPercent = 0; // above: of one that fits nothing; a negative number is the chance of a helpful one

    /// From the level, and above 25 from how the player has been doing. What it carries on to the next attempt goes
    /// into `history.difficulty`.
    void adjust(int level, History& history, int now);
};

/// A rank for a card that turns up on the table (`uncovering`) or is drawn from the stock.
int nextStockNumber(CardTable&, bool uncovering);

/// Some levels teach, and their first cards are no chance. `first`: of the level; `stockLeft` counts the drawn card.
/// -1 where nothing is fixed.
int lessonRank(int level, bool first, int stockLeft);

/// How many cards of `list` follow each other from rank `a` on, each one apart from the last.
int runLength(std::vector<int> list, int a);
