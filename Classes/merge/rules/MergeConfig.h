// The merge event's period, and its rubies.
//
// A period lasts sixty days, then the board is closed for a day, and the next one begins with everything new. Whoever
// asks for the time left begins it.
#pragma once

struct MergeConfig {
    /// 1 has another build track (BuildMap.h) and other screens. Nobody plays it yet: only scripts change it.
    static int season() { return season_; }
    static void setSeason(int season) { season_ = season; }

    // ---- The period
    static constexpr int leastLevel = 23, day = 86'400, lasts = 60 * day, rests = day;
    static constexpr const char* begun = "merge_period_begun"; // an open board closes
    /// Below 1 while the event is closed.
    static int secondsLeft();
    /// Everything begins anew; tickets and bought storage stay.
    static void reset();

    /// The player has been told of the board, once.
    static bool isKnown();
    static void setKnown();

    // ---- Rubies
    static constexpr const char *rubiesChanged = "ruby_count_change", *tooFewRubies = "merge_too_few_rubies";
    static int rubies();
    static void addRubies(int by);
    /// Takes some, as CoinsService::pay does. Where there are too few, the board opens the store that has them.
    static bool payRubies(int price);

private:
    static inline int season_ = 0;
};
