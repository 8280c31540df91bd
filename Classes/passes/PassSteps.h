// What the farm pass and the monthly quest have in common: ten won levels are a step, and a step brings two rewards, a
// free one and one for VIPs, who have paid for it. StepIcon, StepLayer and VipOffer show any pass that tells this much.
#pragma once

#include "shell/GameItem.h"

struct PassSteps {
    static constexpr int levelsEach = 10;

    int count;
    const char* changed;                // the event that tells those who show it
    int (*reached)();                   // steps, of all there are
    int (*levels)();                    // won on the way to the next one
    bool (*over)();                     // there is no next one
    int (*waiting)();                   // how much can be taken now
    Item (*reward)(int step, bool vip); // none of it: the step has no such reward
    bool (*taken)(int step, bool vip);
    bool (*isVip)();
    int (*season)();  // from 1
    int (*product)(); // that makes one
    bool (*sold)() = [] { return true; };
    int (*secondsLeft)() = nullptr; // of the season, where the calendar ends it

    /// The player has reached this reward, and hasn't taken it. It may still need a VIP.
    bool waits(int step, bool vip) const {
        return step < reached() && !taken(step, vip) && reward(step, vip).count > 0;
    }
};
