// What opens by itself after a level, and when.
#include <gmock/gmock.h>

#include "../player/Evening.h"
#include "home/rating/RatingPopup.h"
#include "home/video_offer/VideoOfferPopup.h"

using engine::Store;
using testing::ElementsAre;

namespace {

struct OffersTest : Evening {
    void TearDown() override {
        SqlRateUs::hasShow = false;
        Evening::TearDown();
    }
    static std::vector<int> levels(int last, bool (*due)()) {
        std::vector<int> all;
        for (int level = 1; level <= last; level++) {
            Store::get().set("card_level", level);
            if (due()) all.push_back(level);
        }
        return all;
    }
};

TEST_F(OffersTest, AsksForARatingOnceALaunchUntilItHasTwo) {
    const auto due = [] { return levels(200, SqlRateUs::HoorayShow); };
    EXPECT_THAT(due(), ElementsAre(7, 20, 38, 49, 62, 79, 95, 123, 150, 168, 189));
    SqlRateUs::hasShow = true;
    EXPECT_THAT(due(), ElementsAre());
    SqlRateUs::hasShow = false;
    Store::get().set("good_time", 1);
    EXPECT_THAT(due(), testing::SizeIs(11));
    Store::get().set("good_time", 2);
    EXPECT_THAT(due(), ElementsAre());
}

TEST_F(OffersTest, ManyCoinsForAVideoComeEveryThirteenthTimeFromLevel20On) {
    EXPECT_THAT(levels(60, LayerSealedAsynchronousX2::HoorayShow), ElementsAre(32, 45, 58));
}

} // namespace
