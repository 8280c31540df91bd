// Shows what the player gets for their money.
#pragma once

#include <functional>
#include <vector>

#include "engine/core/Node.h"
#include "shell/GameItem.h"

/// The coins among them.
int coinsIn(const std::vector<Item>& goods);
/// Counters don't show these coins yet, which the player has got in this frame. They fly there from the middle of the
/// scene when the result is called; without that, they are simply there when it ends.
std::function<void()> coinsWait(engine::Node& scene, int coins);
/// Everything else as icons around the holder's middle, in rows of `columns`, `step` points apart.
void showBoosters(const engine::NodePtr& holder, const std::vector<Item>& goods, int columns, int step);
