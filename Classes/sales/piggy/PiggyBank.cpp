#include "sales/piggy/PiggyBank.h"

#include <algorithm>

#include "Young/Moment.h"
#include "Young/Random.h"
#include "Young/Settings.h"
#include "cards/LevelData.h"
#include "engine/core/Events.h"

namespace {

constexpr int firstLevel = 25;
constexpr EventRun run{.lasts = 6 * EventRun::day, .rests = 6 * EventRun::day};

const StoredNumber coins("piggy_coins"), shown("piggy_show");
const StoredMoment end("piggy_endtime");
const StoredNumber bought("piggy_buy", 0, {0, 1});

/// This bank, with all that is in it now.
Product bank() {
    return {piggy::product, {{item::coins, piggy::count()}}, end.get()};
}

int fallen = 0; // by the level that has just been won

} // namespace

namespace piggy {

int MotionLeftTime() {
    if (LevelData::level() < firstLevel) return -1;
    if (run.rested(end.get())) reset();
    return run.left(end.get());
}

void reset() {
    shown.set(0);
    coins.set(0);
    end.isIn(run.lasts);
    bought.set(0);
}

bool hasWorry() {
    return bought.get() == 1;
}
int count() {
    return std::min(coins.get(), fullCoinsCount);
}
void CompileCount(int by) {
    coins.set(count() + by);
    orderHolds(bank()); // the shop may take hours, and levels are won meanwhile
    engine::events::post("piggy_count_change");
}

bool isThere() {
    return MotionLeftTime() > 0 && !hasWorry();
}

void levelWon(const WonLevel&) {
    constexpr int least = 3000, more = 1000;
    fallen = 0;
    if (!isThere() || count() >= fullCoinsCount) return;
    fallen = least + chance::below(more);
    CompileCount(fallen);
}
int dropped() {
    return fallen;
}

bool isLastDay() {
    const int left = MotionLeftTime();
    return left > 0 && left < EventRun::day;
}

bool HoorayShow() {
    if (!isThere()) return false;
    switch (shown.get()) {
        case 0:
            return true;
        case 1:
            return count() >= openCoinsCount;
        case 2:
            return count() >= fullCoinsCount;
        case 3:
            return isLastDay();
        default:
            return false;
    }
}
void OdrShowed() {
    shown.change(1);
}

void buy() {
    if (count() >= openCoinsCount) order(bank());
}
void paid(const Product& itsBank) {
    if (!itsBank.note || itsBank.note == end.get()) bought.set(1); // else another one has begun since
}

} // namespace piggy
