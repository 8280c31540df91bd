// The pass of the merge board's season 1: pieces of the town bring drops, and drops lead along 25 tiers. Each has a
// reward for VIPs, every other one another for everybody.
#pragma once

#include <vector>

#include "shell/GameItem.h"

namespace merge::pass {

constexpr int tiers = 25;
constexpr const char* changed = "merge_miss_boss_drop_count_change";

int drops();
void addDrops(int by);
int dropsFor(int tier); // tiers from 0
int reached();          // so many

enum class Line { free, vip };
/// A count of 0 where there is none.
Item reward(Line, int tier);
bool isTaken(Line, int tier);
/// So many can be taken.
int waiting();
/// All of them are the player's now.
std::vector<Item> take();

bool isVip();
void setVip();
/// For who has paid while the board is closed: all of the line at once.
std::vector<Item> late();

} // namespace merge::pass
