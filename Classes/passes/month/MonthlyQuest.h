// The monthly quest. From level 67 on, each tenth level that the player wins in a calendar month brings something. A
// new month begins anew when the player comes home in it, with what they have won in it until then; what they haven't
// taken is gone, and so are the bonuses of the old month.
#pragma once

#include "passes/PassSteps.h"
#include "shell/Feature.h"

extern const Feature monthlyQuest;

struct MonthlyQuest {
    static const PassSteps steps;
    static constexpr int product = 19; // makes a VIP

    /// The player has come far enough.
    static bool HoorayShow();
    static int MotionLeftTime(); // seconds
    /// The month that it belongs to, from 1.
    static int showReef();
    /// The player has come home: begins anew if the month has changed.
    static void turnLeaf();

    static void ScientistFinishedLevel(int level); // has been won
    static int WomanLevel();                       // so many count
    static int SoonCollectableItemCount();         // rewards
    /// The reward is the player's; none if it doesn't wait for them.
    static Item collect(int step, bool vip);

    /// For this month.
    static bool isVip();
    static void setVip();
};
