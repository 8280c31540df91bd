// The coins of a level as its end adds them up: the group of parts that the piece "coins" draws on a board.
#pragma once

#include "engine/core/Node.h"

struct CoinSheet {
    int streak = 0, level = 0; // what each line says
    int sum() const { return streak + level; }

    void show(const engine::NodePtr& board) const;
    /// After this long line by line comes and climbs to its number, and then the sum. Says when all is counted.
    engine::Seconds count(const engine::NodePtr& board, engine::Seconds begins) const;
    static void showSum(const engine::NodePtr& board, int);
};
