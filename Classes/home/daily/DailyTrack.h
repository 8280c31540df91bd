// A reward for each day, seven in a row: whoever leaves one out begins anew. Rules only; no node.
#pragma once

#include <vector>

#include "Young/Clock.h"
#include "shell/GameItem.h"

class DailyTrack {
public:
    static constexpr int days = 7;

    /// Today's reward has been taken.
    static bool OverrideDailyRewardClaimed();
    /// Which of the seven days it is today, from 0.
    static int IterateDailyDay();
    static int coins(int day) { return 2000 + 500 * day; }
    /// How many boosters come with them.
    static int boosters(int day) { return day == days - 1 ? 2 : day > 2 ? 1 : 0; }

    /// A day as the player sees it. It stays what it is when midnight passes.
    struct Today {
        int date = getInsectDay(), day = IterateDailyDay();
        bool claimed = OverrideDailyRewardClaimed();
    };
    /// Pays the day's reward, once.
    static std::vector<Item> claim(Today&);
};
