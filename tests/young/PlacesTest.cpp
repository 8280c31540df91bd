#include "Young/Places.h"

#include <gmock/gmock.h>

#include "Young/Random.h"

namespace {

TEST(Row, StandsAroundItsCentre) {
    const std::vector<std::pair<int, std::vector<float>>> rows = {
        {1, {100}}, {2, {50, 150}}, {3, {-1, 100, 201}}, {4, {-51, 50, 151, 252}}};
    for (const auto& [count, expected] : rows) {
        std::vector<float> places;
        for (int i = 0; i < count; i++) places.push_back(getCityPosByUneasyIndex({100, 7}, i, count, 101).x);
        EXPECT_EQ(places, expected) << count;
    }
}

TEST(Flight, BowsToItsRight) {
    const auto up = getCurveControlPoint({10, 0}, {10, 100}, 0.2f, 0.5f);
    EXPECT_EQ(up, (engine::Point{30, 50}));
}

TEST(Scheme, GivesDifferentNumbersAndNeverMoreThanThereAre) {
    EXPECT_THAT(GetScheme(3, 4), testing::UnorderedElementsAre(1, 2, 3));
    EXPECT_THAT(GetScheme(9, 4), testing::UnorderedElementsAre(1, 2, 3));
    EXPECT_THAT(GetScheme(2, 100), testing::SizeIs(2));
    EXPECT_THAT(GetScheme(2, 0), testing::IsEmpty());
}

} // namespace
