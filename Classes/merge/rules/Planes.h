// Planes come from pieces of the town that were made greater (BuildMap.h): many at once, and then some every four
// hours. They lead along a row of rewards.
#pragma once

#include "shell/GameItem.h"

namespace merge::planes {

constexpr const char* changed = "merge_plane_count_change";

int count();
/// So many wait at a piece that was made greater, once its time has come; 0 at others.
int at(int phase, int piece);
int secondsLeft(int phase, int piece);
/// Gives how many there were.
int take(int phase, int piece);

/// The player may hide those that wait on the map.
bool shown();
void show(bool);

/// The rewards on their way, from 0. They need planes, and use none up.
struct Stop {
    Item reward;
    int planes;
};
Stop stop(int which);
int nextStop();
bool canTakeReward();
/// A count of 0 when it isn't reached yet.
Item takeReward();

} // namespace merge::planes
