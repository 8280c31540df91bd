// The merge event's period, its rubies, and the numbers that its parts keep in one stored list.
//
// A period lasts sixty days, then the board is closed for a day, and the next one begins with everything new. Whoever
// asks for the time left begins it.
#pragma once

#include "Young/Moment.h"
#include "merge/rules/MergeItems.h"

/// What the parts of the event keep in "merge_config". Only the rules beside this file look here.
namespace merge::kept {

extern const StarNumber marketChanges; // when, by the game clock
extern const StarNumber marketOffers;  // eight, of six numbers each
extern const StarNumber videoItem;     // in a bubble, for which a video is being watched: kind * 100 + level
extern const StarNumber rubies;
extern const StarNumber townOrdersEnd;
constexpr int mostChests = 1'000'000;
extern const StarNumber queuedChests; // won while the board was closed: of three kinds
extern const StarNumber lastVisit;    // of the board
extern const StarNumber rubyLesson;
extern const StarNumber bubbleVideos, bubbleVideoDay; // so many were watched, on this day of the year
extern const StarNumber chestVideos, chestVideoDay;
extern const StarMoment chestsChanged; // when their number did
extern const StarNumber townPhase, townPaid;
extern const StarNumber planes, planeTimers, planesHidden, planeStops;
extern const StarNumber drops, isVip, freeTaken, vipTaken;
extern const StarNumber welcomeShown;
extern const StarNumber resets;

} // namespace merge::kept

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
    static bool isKnown() { return merge::kept::welcomeShown.get(); }
    static void setKnown() { merge::kept::welcomeShown.set(1); }

    // ---- Rubies
    static constexpr const char *rubiesChanged = "ruby_count_change", *tooFewRubies = "merge_too_few_rubies";
    static int rubies() { return merge::kept::rubies.get(); }
    static void addRubies(int by);
    /// Takes some, as CoinsService::pay does. Where there are too few, the board opens the store that has them.
    static bool payRubies(int price);

private:
    static inline int season_ = 0;
};
