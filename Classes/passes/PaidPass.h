// A pass is paid for with real money, whatever time is left. One that was paid for in the last day of a run, or after
// it, is valid in all of the next run, too.
//
// Passes are known by their products. Each one asks here when a run begins.
#pragma once

#include "shell/EventTimetable.h"

namespace paidPass {

/// With so many seconds left of a run, as offers and thanks say.
constexpr bool holdsForNext(int left) {
    return left < EventRun::day;
}
void paid(int product, int left);
/// For the next run.
bool waits(int product);
/// The first one of these products that was paid for ahead, and opens now; 0 for none. It does so once.
int opens(int first, int last);

} // namespace paidPass
