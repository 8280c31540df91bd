// Chests fill the board: won levels bring tickets, and fifteen tickets are a chest. Others are bought, or paid for with
// a video when the player has none.
#pragma once

#include <vector>

#include "merge/rules/MergeBoard.h"

namespace merge::chests {

constexpr int kinds = 4, ticketsForOne = 15;
constexpr const char* changed = "merge_chest_changed";

int count(int kind);
void add(int by, int kind);
/// The one that stands beside the board: the best that the player has, else the plain one.
int shown();

/// So many cells have to be free.
int room(int kind);
/// It's used up, and this is what was in it. Nothing comes without a chest, or without room.
std::vector<Placed> open(int kind);

int tickets();
void addTickets(int by);
/// The player hasn't seen the board for days.
bool wasAway();
/// The player comes to the board: tickets become chests, and whoever was away for days gets two more. Says how many.
int exchange();

// ---- For a video
constexpr int videosADay = 10;
int videos(); // watched today
bool canWatch();
void watch();
void videoWatched();

void reset();

} // namespace merge::chests
