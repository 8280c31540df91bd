// The coins of a level as its end counts them: the group of parts that the piece "coins" draws on a board.
#pragma once

#include "engine/core/Node.h"

void showCoinSheet(const engine::NodePtr& board, int streakCoins, int levelCoins);
