#include "farm/model/FarmProgress.h"

#include <gmock/gmock.h>

#include "Farm.h"

using testing::ElementsAre;

namespace {

struct Progress : Farm {};

TEST_F(Progress, APlaceIsBuiltTogetherWithWhatItCostsAndBrings) {
    EXPECT_FALSE(Map::build());
    EXPECT_EQ(Map::placesInReach(), 0);
    Map::addStars(3);
    EXPECT_EQ(Map::placesInReach(), 2);
    EXPECT_TRUE(Map::build());
    const int coins = CoinsService::count();
    EXPECT_TRUE(Map::build()); // the second one ends at a checkpoint
    EXPECT_EQ(Map::stars(), 0);
    EXPECT_EQ(Map::getMethodLayerLongestIndex(0), 2);
    EXPECT_EQ(CoinsService::count(), coins + 1000);
    ASSERT_TRUE(Map::lastBuild().reward);
    EXPECT_EQ(Map::lastBuild().place, 1);
    EXPECT_FALSE(Map::build()); // the next one costs two
    EXPECT_EQ(heard[Map::placeBuilt], 2);
}

TEST_F(Progress, FactoriesOpenOneAfterAnother) {
    std::vector<std::pair<int, int>> opened;
    for (int place = 1; place <= 134; place++) {
        buildAll(1);
        if (Map::lastBuild().factory != farm::noFactory) opened.emplace_back(place, Map::lastBuild().factory);
    }
    using P = std::pair<int, int>;
    EXPECT_THAT(opened, ElementsAre(P{9, 0}, P{20, 1}, P{31, 2}, P{44, 3}, P{56, 4}, P{67, 5}, P{91, 6}, P{117, 7}));
    EXPECT_EQ(heard[Rules::factoryOpened], 8);
}

TEST_F(Progress, ACompletedChapterKeepsItsNumbersUntilItsReplayIsOver) {
    buildAll(11);
    EXPECT_EQ(Map::areaProgress().done, 11);
    buildAll(1);
    ASSERT_TRUE(Map::areaToReplay());
    EXPECT_EQ(Map::areaProgress().done, 12);
    Map::replayOver();
    EXPECT_EQ(Map::areaProgress().done, 0);

    buildAll(12);
    EXPECT_EQ(Map::index(), 1);
    EXPECT_EQ(Map::m_index, 0);
    EXPECT_EQ(Map::shownChapter(), 0);
    EXPECT_EQ(Map::starProgress().done, 84);
    EXPECT_TRUE(Map::areaToReplay()->endsChapter());
    Map::replayOver();
    EXPECT_EQ(Map::shownChapter(), 1);
    EXPECT_EQ(Map::starProgress().done, 0);
    EXPECT_EQ(Map::starProgress().all, 143);
}

TEST_F(Progress, TheLastChapterStaysAndOffersNothingMore) {
    buildAll(134);
    EXPECT_EQ(Map::index(), 4);
    EXPECT_EQ(Map::getBuildPlaceStar(), 0);
    Map::addStars(100);
    EXPECT_FALSE(Map::canBuild());
    EXPECT_FALSE(Map::build());
    EXPECT_EQ(Map::stars(), 100);
}

TEST_F(Progress, OnlyRipeFieldsPay) {
    const auto harvest = [] {
        const auto taken = Map::harvest();
        return taken ? taken->coins : 0;
    };
    EXPECT_EQ(harvest(), 0); // nothing planted
    buildAll(5);
    const int coins = CoinsService::count();
    EXPECT_EQ(harvest(), 2000); // a new field is ripe at once
    EXPECT_EQ(CoinsService::count(), coins + 2000);
    EXPECT_EQ(harvest(), 0);
    now += 2 * hour - 1;
    EXPECT_EQ(Map::ForkFarmTime(), 1);
    EXPECT_EQ(harvest(), 0);
    now += 1;
    EXPECT_EQ(harvest(), 2000);

    buildAll(19); // the first chapter is complete
    Map::beginVisit();
    EXPECT_EQ(harvest(), 2200); // nothing grows in the second one yet
    buildAll(4);
    EXPECT_EQ(harvest(), 2400);
    now -= 5 * hour; // a clock that was turned back doesn't stop the crops for long
    EXPECT_EQ(Map::ForkFarmTime(), -1);
    now += 6 * hour; // ... and what is ripe stays it
    EXPECT_EQ(harvest(), 2400);
}

TEST_F(Progress, ChaptersAsTheyArePlanned) {
    std::vector<int> places, stars;
    for (const farm::Chapter& chapter : farm::chapters) {
        places.push_back(chapter.size());
        stars.push_back(chapter.stars());
        EXPECT_EQ(chapter.checkpoints.back().built, chapter.size());
    }
    EXPECT_THAT(places, ElementsAre(24, 26, 28, 28, 28));
    EXPECT_THAT(stars, ElementsAre(84, 143, 210, 264, 300));
}

} // namespace
