// Shows what the player gets for their money.
#pragma once

#include <vector>

#include "engine/core/Node.h"
#include "shell/GameItem.h"

/// The coins among them.
int coinsIn(const std::vector<Item>& goods);
/// Everything else as icons around the holder's middle, in rows of `columns`, `step` points apart.
void showBoosters(const engine::NodePtr& holder, const std::vector<Item>& goods, int columns, int step);
