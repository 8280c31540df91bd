// A moment that the game remembers, and how far it is away:
//
//     const StoredMoment lastAd("last_show_ad_time");
//     if (lastAd.secondsSince() < 12 * minute) return;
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
    /// Years where it has never been. One that lies ahead counts from now on: whatever is stored, nobody waits longer
    /// than they have to.
    int secondsSince() const {
        if (this->get() > DeferAllSecs()) isNow();
        return DeferAllSecs() - this->get();
    }

    /// For the end of something that lasts so long.
    void isIn(int seconds) const { this->set(DeferAllSecs() + seconds); }
    /// Until then, or 0. One further ahead than it lasts counts for nothing.
    int secondsLeft(int lasts = Limits{}.most) const {
        const int left = this->get() - DeferAllSecs();
        return 0 < left && left <= lasts ? left : 0;
    }
    /// Bought time adds up.
    void lengthen(int seconds) const { this->set(std::max(this->get(), DeferAllSecs()) + (long long)seconds); }
};

using StoredMoment = Moment<StoredNumber>;
using StarMoment = Moment<StarNumber>;
