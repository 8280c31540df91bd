// A pass is paid for with real money, whatever time is left. Who pays when most of a run is over, or after it, has the
// next one, too.
#pragma once

#include <algorithm>

#include "Young/Settings.h"
#include "shell/EventTimetable.h"

class NextPass {
public:
    explicit NextPass(const char* storedUnder) : waits(storedUnder) {}

    /// With so many seconds left of a run that lasts so long.
    void paid(int product, int left, int lasts) const {
        if (left < std::min(lasts / 2, EventRun::day)) waits.set(product);
    }
    bool isPaid() const { return waits.get(); }
    /// The next run has begun. Gives the product that has paid for its pass, once; else 0.
    int begins() const {
        const int product = waits.get();
        waits.set(0);
        return product;
    }

private:
    StoredNumber waits;
};
