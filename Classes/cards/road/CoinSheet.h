// The coins of a level as its end counts them: the group of parts that the piece "coins" draws on a board.
#pragma once

#include "engine/core/Node.h"
#include "engine/ui/Text.h"

class CoinSheet {
public:
    explicit CoinSheet(const engine::NodePtr& board);
    void show(int streakCoins, int levelCoins);

    const engine::NodePtr group;
    const std::shared_ptr<engine::Text> total;
};
