// The town of season 1, in place of the build track: five quarters on one map, built piece by piece with things from
// the board. Some pieces can be made greater later, and then hand out planes (Planes.h); every piece built brings the
// pass forward (MergePass.h).
#pragma once

#include <string>
#include <vector>

#include "merge/rules/MergeItems.h"

namespace merge::map {

constexpr int phases = 5;
constexpr int drops = 20; // for the pass, from each piece
constexpr const char* changed = "merge_build_item_finish";

struct Piece {
    std::string code; // its node on the map
    std::vector<Generator::Need> needs;
    int base = -1; // what it makes greater, by its place in the list
};
/// Those that make others greater come last.
const std::vector<Piece>& pieces(int phase);
/// Without those.
int size(int phase);
int reward(int phase); // in coins

/// The quarter that is being built; the last one stays it for ever.
int phase();
bool isBuilt(int phase, int piece);
int built(int phase); // of size(phase)
/// The next four pieces of the quarter, and what can be made greater.
bool isOffered(int phase, int piece);
/// ... and all that it needs is there.
bool canBuild(int phase, int piece);

/// Something that is offered needs this.
bool wants(MergeItemData);
/// For each piece that can be built now, what it is built with.
std::vector<MergeItemData> ready();

struct Built {
    bool done = false;
    int coins = 0;      // the quarter is complete: they are the player's, and the next one has begun
    bool chest = false; // ... and so is a chest of things that give others
};
Built build(int phase, int piece);

void reset();

} // namespace merge::map
