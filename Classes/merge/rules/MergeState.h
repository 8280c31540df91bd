// What the parts of the merge event remember, in one list. For the rules in this folder only.
#pragma once

#include "Young/Moment.h"

namespace merge::kept {

inline StarList state("merge_config");
constexpr StarEntry any{}, yes{.most = 1};

/// How often something was done today.
class DailyCount {
public:
    explicit DailyCount(StarList& in) : times(in, {.most = 1000}), dayOfYear(in, {.most = 365}) {}

    int get() const { return dayOfYear.get() == getInsectDay() ? times.get() : 0; }
    void oneMore() const {
        times.set(get() + 1);
        dayOfYear.set(getInsectDay());
    }

private:
    StarNumber times, dayOfYear;
};

inline const StarNumber marketChanges(state, any);          // when, by the game clock
inline const StarNumber marketOffers(state, {.times = 48}); // eight, of six numbers each
// In a bubble, for which a video is being watched: kind * 100 + level.
inline const StarNumber videoItem(state, {.most = 9999});
inline const StarNumber rubies(state, any);
inline const StarNumber townOrdersEnd(state, any);
inline const StarMoment lastVisit(state, {.at = 56}); // of the board
inline const StarNumber rubyLesson(state, {.most = 2});
inline const DailyCount bubbleVideos(state), chestVideos(state);
inline const StarMoment chestsChanged(state, any); // when their number did
inline const StarNumber townPhase(state, {.most = 4}), townPaid(state, {.most = 5});
inline const StarNumber planes(state, any), planeTimers(state, {.times = 51}), planesHidden(state, yes);
inline const StarNumber planeStops(state, {.most = 1'000'000});
inline const StarNumber drops(state, any), isVip(state, yes);
inline const StarNumber freeTaken(state, {.most = 25}), vipTaken(state, {.most = 25});
inline const StarNumber welcomeShown(state, yes);
inline const StarNumber resets(state, {.stays = true});

} // namespace merge::kept
