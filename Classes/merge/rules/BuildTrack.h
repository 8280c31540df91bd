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
/// ... or something that can still be made of it.
bool leadsTo(MergeItemData);
/// What can be built now, from the board or the storage: places in the picture.
std::vector<int> ready();

/// The missing thing that is nearest.
struct Next {
    int thing = -1;     // its place in the picture; when all is built, and in the town: none
    MergeItemData item; // what belongs there
    int percent = 0;    // so much of it the player has in smaller ones; 100: it can be built
};
Next next();
/// The next step on the way there: the smallest of its kind that the player lacks, from level 6 on. When that is short,
/// or all are there: the thing itself.
Next stepTo(const Next&);

struct Built {
    bool done = false;
    int coins = 0; // it was the picture's last thing: they are the player's, and the next picture has begun
};
Built build(int thing);

void reset();

} // namespace merge::track
