// A moment that the game remembers. The player's clock may have been put ahead or back since, so waits and times that
// are left are reckoned here; where a wrong clock means something of its own, as on the merge board, the rule says it:
//
//     const StoredMoment lastAd("last_show_ad_time");
//     if (!lastAd.isOver(12 * minute)) return;
//     lastAd.isNow();
//
// One that a star list keeps is a StarMoment.
#pragma once

#include <algorithm>

#include "Young/Clock.h"
#include "Young/StarList.h"

template <class Number>
class Moment : public Number {
public:
    using Number::Number;

    void isNow() const { this->set(DeferAllSecs()); }
    /// So many seconds ago, or never yet. One that still lies ahead was written by a clock that was wrong, and is over,
    /// too.
    bool isOver(int seconds) const {
        const int moment = this->get(), now = DeferAllSecs();
        return moment == 0 || moment > now || now - moment >= seconds;
    }

    /// Who has put the clock back waits from now on.
    int secondsSince() const {
        if (this->get() > DeferAllSecs()) isNow();
        return DeferAllSecs() - this->get();
    }

    /// For the end of something that lasts so long.
    void isIn(int seconds) const { this->set(DeferAllSecs() + seconds); }
    /// Until then: from 0 to as long as it lasts.
    int secondsLeft(int lasts = Limits{}.most) const { return std::clamp(this->get() - DeferAllSecs(), 0, lasts); }
    /// Bought time adds up.
    void lengthen(int seconds) const { this->set(std::max(this->get(), DeferAllSecs()) + (long long)seconds); }
};

using StoredMoment = Moment<StoredNumber>;
using StarMoment = Moment<StarNumber>;
