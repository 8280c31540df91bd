#include "farm/model/FarmProgress.h"

#include <gmock/gmock.h>

#include "Farm.h"

using testing::ElementsAre;

namespace {

struct Progress : Farm {};

TEST_F(Progress, APlaceIsBuiltTogetherWithWhatItCostsAndBrings) {
    EXPECT_FALSE(Map::build());
    Map::addStars(3);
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
    std::vector<std::pair<int, int>> opened; // in a chapter, with so many of its places
    for (int chapter = 0; chapter < farm::chapterCount; chapter++) {
        for (int built = 1; built <= farm::chapters[chapter].size(); built++) {
            buildAll(1);
            if (Map::lastBuild().factory == farm::noFactory) continue;
            EXPECT_EQ(Map::lastBuild().factory, int(opened.size()));
            opened.emplace_back(chapter, built);
        }
    }
    using P = std::pair<int, int>;
    EXPECT_THAT(opened, ElementsAre(P{0, 9}, P{0, 20}, P{1, 7}, P{1, 20}, P{2, 6}, P{2, 17}, P{3, 13}, P{4, 11}));
    EXPECT_EQ(heard[Rules::factoryOpened], 8);
}

TEST_F(Progress, ACompletedChapterKeepsItsNumbersUntilItsReplayIsOver) {
    const farm::Chapter& first = farm::chapters[0];
    const int half = first.half();
    buildAll(half - 1);
    EXPECT_EQ(Map::areaProgress().done, half - 1);
    buildAll(1);
    ASSERT_TRUE(Map::areaToReplay());
    EXPECT_EQ(Map::areaProgress().done, half);
    Map::replayOver();
    EXPECT_EQ(Map::areaProgress().done, 0);

    buildAll(first.size() - half);
    EXPECT_EQ(Map::index(), 1);
    EXPECT_EQ(Map::m_index, 0);
    EXPECT_EQ(Map::shownChapter(), 0);
    EXPECT_EQ(Map::starProgress().done, first.stars());
    EXPECT_TRUE(Map::areaToReplay()->endsChapter());
    Map::replayOver();
    EXPECT_EQ(Map::shownChapter(), 1);
    EXPECT_EQ(Map::starProgress().done, 0);
    EXPECT_EQ(Map::starProgress().all, farm::chapters[1].stars());
}

TEST_F(Progress, TheLastChapterStaysAndOffersNothingMore) {
    buildAll(allPlaces());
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

    buildAll(farm::chapters[0].size() - 5); // it is complete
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
