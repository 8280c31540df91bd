// The runner: a panda runs, jumps and glides through thirteen levels, on a way of eight boards (games/path) that begins
// a level later each time it begins anew.
//
// Here are the rules around a run; the run itself is in model/. A run that is paid for stays so until it is won, lost
// or left, even when the game is killed.
#pragma once

#include "games/path/Path.h"

extern const Feature runner;

namespace run {

constexpr const char* changed = "monkey_run_changed"; // tickets

/// A new run of the event.
void begin();
extern const Path way;

/// The level that comes next, from 1.
int level();

// ---- how a run ends
void win();
/// Lost, unless another try is bought; or left.
void end();
constexpr int tryInCoins = 3000, tryInBananas = 600;
/// The panda goes on where it fell. False when there isn't enough, or the run hasn't ended.
bool buyTry(bool withBananas);
/// The player has come from a run: their way opens as soon as they are home.
void comeBack();
bool comesBack();
/// It opens by itself for those who have tickets, too.
bool HoorayShow();
void OdrShowed();

// ---- bananas
constexpr const char* bananasChanged = "banana_count_change";
int bananas();
void addBananas(int);

// ---- lessons, in their order
enum Lesson { toJump, toDrop, toGlide, lessons };
constexpr int lessonTimes = 3; // until jumping and gliding are known
/// What the player has still to learn now; `lessons` when there is nothing.
Lesson lesson();
/// How often they have done it already.
int practised(Lesson);
void practise(Lesson);

} // namespace run
