// The album: every thing of the chains that the player has ever made. Some levels of each chain pay once.
#pragma once

#include "merge/rules/MergeItems.h"

namespace merge::album {

constexpr int chains = 15;
/// What waits in it has changed.
constexpr const char* changed = "merge_chest_count_change";

/// Things that belong to no chain count as known.
bool isKnown(MergeItemData);
void discover(MergeItemData);

/// For making this one; a count of 0 where there is none.
Item reward(MergeItemData);
bool isTaken(MergeItemData);
bool canTake(MergeItemData);
/// So many can be taken.
int waiting();
/// The player's from now on. A count of 0 when it can't be taken.
Item take(MergeItemData);

void reset();

} // namespace merge::album
