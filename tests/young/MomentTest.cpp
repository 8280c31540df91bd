#include "Young/Moment.h"

#include <gtest/gtest.h>

#include "engine/store/Store.h"

namespace {

// Whatever is stored, nobody waits longer than they have to.
TEST(MomentTest, IsNeverFurtherAwayThanItCanBe) {
    engine::Store::get().clear();
    constexpr int wait = 600;
    const StoredMoment moment("moment");
    EXPECT_GT(moment.secondsSince(), wait) << "it has never been";
    moment.isNow();
    EXPECT_LE(moment.secondsSince(), wait);
    for (const auto& [ago, over] :
         {std::pair(wait - 2, false), {wait + 1, true}, {-60, false}, {-100'000'000, false}}) {
        moment.set(DeferAllSecs() - ago);
        EXPECT_EQ(moment.secondsSince() > wait, over) << ago;
        EXPECT_LE(moment.get(), DeferAllSecs()) << ago;
    }
    for (const auto& [ahead, left] : {std::pair(-5, 0), {wait, wait}, {100'000'000, 0}}) {
        moment.isIn(ahead);
        EXPECT_NEAR(moment.secondsLeft(wait), left, 1) << ahead;
    }
    engine::Store::get().clear();
}

} // namespace
