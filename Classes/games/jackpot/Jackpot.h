// The jackpot: five won levels are a ball, and so are 3,500 coins, a video, or four waves at the panda. It falls
// through the pegs into a pocket, and every pocket has a prize.
//
// Here are the rules. What a ball brings is reckoned and credited in the frame in which it is let go; the screen
// (JackpotScreen.h) shows afterwards how it falls.
#pragma once

#include "games/jackpot/Fall.h"
#include "shell/Feature.h"

extern const Feature jackpotEvent;

namespace jackpot {

constexpr int price = 3500;                        // of a ball, in coins
constexpr int ticketsEach = 5;                     // of a free one
constexpr const char* changed = "jackpot_changed"; // free balls

/// All that has been won, in tickets: the bar of a won level runs on from ball to ball.
int inTickets();
void addTickets(int);
int ticket(); // on the way to the next free ball
int freeBalls();
void addFreeBalls(int);

struct Drop {
    Fall fall;
    Item won{}; // none when the count is 0: nothing has been let go
};
/// Takes a free ball, or its price in coins. Without either the coins store opens.
Drop drop(const FallTable&, engine::Seconds machineTime);

// ---- the panda who waves back: every three hours, and the fourth time with a ball
constexpr int wavesEach = 4;
int guest(); // which one, from 0
int waves();
int untilWave(); // seconds
/// True when it has brought a ball.
bool wave();

// ---- home shows the machine by itself to those who have balls
bool HoorayShow();
void OdrShowed();

} // namespace jackpot
