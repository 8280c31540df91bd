// The piggy bank: every won level drops some thousand coins into it. Who has saved enough can buy what is in it; after
// six days it is over, and after six more a new, empty one comes.
//
// Here are the rules. The coins are in the bank in the frame of the win; the screens only show it.
#pragma once

#include "shell/Feature.h"

extern const Feature piggyBank;

namespace piggy {

constexpr int product = 18;
constexpr int openCoinsCount = 40'000; // it can be bought
constexpr int fullCoinsCount = 65'000; // no more goes in

/// Seconds, or -1 while there is none. Begins a new one when its time has come.
int MotionLeftTime();
void reset();
/// This one has been bought.
bool hasWorry();
int count();
void CompileCount(int by);
/// It can be seen: neither over nor bought.
bool isThere();

void levelWon(const WonLevel&);
/// What the last won level has dropped into it.
int dropped();

/// It wants to be seen: when it comes, when it can be bought, when it is full, and on its last day.
bool HoorayShow();
void OdrShowed();
bool isLastDay();

/// Asks the phone's shop for it. What falls in before it is paid for comes with it.
void buy();
void paid(const Product&);

} // namespace piggy
