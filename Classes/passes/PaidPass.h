// A pass is paid for with real money, whatever time is left. One that was paid for in the last day of a run, or after
// it, is valid in all of the next run, too. And it ends only when its time has passed: where a clock was ahead for a
// visit, it is open again as soon as the clock is right.
//
// Passes are known by their products. Each one asks here when a run begins, and when the player comes back to it.
#pragma once

#include "shell/EventTimetable.h"

namespace paidPass {

/// With so many seconds left of a run, as offers and thanks say.
constexpr bool holdsForNext(int left) {
    return left < EventRun::day;
}
void paid(int product, int left);
/// Its run ends, and so does it, give or take a flight: who flies east is in the next month hours before.
void endsEarly(int product);
/// For the next run.
bool waits(int product);
/// The first one of these products that opens now, in a run with so many seconds left; 0 for none. It does so once.
int opens(int first, int last, int left);

} // namespace paidPass
