// The build track: five pictures that the player fills with things from the board, one after the other. A finished
// picture pays coins, and opens new chains for the board.
#pragma once

#include <span>
#include <vector>

#include "merge/rules/MergeItems.h"

namespace merge::track {

constexpr int pictures = 5;
constexpr const char* changed = "merge_build_item_finish";

/// The one that is being built; the last one stays it for ever.
int index();
/// Its things, in their order.
std::span<const MergeItemData> things(int picture);
bool isBuilt(int picture, int thing);
int built(int picture);
/// In coins.
int reward(int picture);
int openChains();

/// Whether the picture still needs this, or the town in its place.
bool wants(MergeItemData);
/// What can be built now, from the board or the storage: places in the picture.
std::vector<int> ready();

struct Built {
    bool done = false;
    int coins = 0; // it was the picture's last thing: they are the player's, and the next picture has begun
};
Built build(int thing);

void reset();

} // namespace merge::track
