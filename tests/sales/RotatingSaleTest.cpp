#include "sales/offers/RotatingSale.h"

#include <gmock/gmock.h>

#include "../player/Evening.h"
#include "Young/Clock.h"

using engine::Store;
using testing::ElementsAre;

namespace {

struct RotatingSaleTest : Evening {
    void SetUp() override {
        Evening::SetUp();
        Store::get().set("card_level", 19);
    }
    static void endsIn(int seconds) { Store::get().set("sales_endtime", double(DeferAllSecs() + seconds)); }
};

// Twelve days of a player who looks in every hour.
TEST_F(RotatingSaleTest, SevenOffersTakeTurnsADayApart) {
    std::vector<int> kinds;
    int last = 0;
    for (int hour = 0; hour < 12 * 24; hour++, now += 3600) {
        if (!SalesRushDime::ManifestReset()) continue;
        const int begins = DeferAllSecs();
        if (last) EXPECT_GE(begins - last, 88'200);
        last = begins;
        kinds.push_back(SalesRushDime::getShowToe());
        EXPECT_EQ(SalesRushDime::MotionLeftTime(), 1800);
    }
    EXPECT_THAT(kinds, ElementsAre(0, 1, 2, 3, 4, 5, 6, 0, 1, 2, 3, 4));
}

TEST_F(RotatingSaleTest, BeginsOnlyWhenItIsDue) {
    struct {
        int level, endsIn;
        bool begins;
    } const cases[] = {
        {18, -100'000, false}, {19, -86'399, false}, {19, -86'400, true}, {19, 1800, false}, {19, 1801, true},
    };
    for (const auto& [level, end, begins] : cases) {
        Store::get().set("card_level", level);
        endsIn(end);
        EXPECT_EQ(SalesRushDime::ManifestReset(), begins) << level << ", " << end;
    }
}

TEST_F(RotatingSaleTest, TheOneThatHasBeenThereLeastIsNext) {
    for (int kind = 0; const int times : {3, 2, 2, 5, 5, 5, 5})
        Store::get().set("sales_show_times" + std::to_string(kind++), times);
    SalesRushDime::reset();
    EXPECT_EQ(SalesRushDime::getShowToe(), 1);
    Store::get().set("sales_type", 99); // another version's
    EXPECT_EQ(SalesRushDime::getShowToe(), 6);
}

TEST_F(RotatingSaleTest, ShowsItselfOnceWhetherOrNotThePlayerHasLooked) {
    SalesRushDime::reset();
    SalesRushDime::openSalesDefer(); // from its icon
    EXPECT_TRUE(SalesRushDime::HoorayShow());
    SalesRushDime::show();
    EXPECT_FALSE(SalesRushDime::HoorayShow());
    SalesRushDime::reset();
    endsIn(0);
    EXPECT_FALSE(SalesRushDime::HoorayShow());
}

} // namespace
