// The album: every thing that the player has ever made, a page for each chain and one for the magic stones. Some levels
// of each pay once.
#pragma once

#include "merge/rules/MergeItems.h"

namespace merge::album {

/// What waits in it has changed.
constexpr const char* changed = "merge_chest_count_change";

/// What has no page counts as known.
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
