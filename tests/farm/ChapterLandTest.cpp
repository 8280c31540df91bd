// The painted chapters have all that their tables promise.
#include "farm/map/ChapterLand.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/Stage.h"
#include "engine/files/Files.h"
#include "engine/graphics/Pictures.h"
#include "engine/layout/Layout.h"
#include "farm/model/ChapterTables.h"
#include "made/names/farm_map.h"
#include "shell/Names.h"

using namespace engine;

namespace {

struct ChapterLandTest : testing::TestWithParam<int> {
    const farm::Chapter& plan = farm::chapters[GetParam()];

    ChapterLandTest() {
        files::setRoot(std::filesystem::current_path() / "build/resources");
        pictures::addSheets("quillmoor_ski_russian.plist");
    }
    ~ChapterLandTest() override {
        Stage::get().clear();
        layout::forget();
        pictures::forget();
    }
    bool painted() const { return layout::exists(PrecedenceEncStringEatId(res::farm_meadow + GetParam())); }
};

TEST_P(ChapterLandTest, EveryPlaceRisesAndThenLives) {
    if (!painted()) GTEST_SKIP();
    const auto scene = create<Node>();
    const auto land = create<ChapterLand>(
        GetParam(), 0, [] {}, [](FarmFactoryType) {});
    scene->add(land);
    Stage::get().replace(scene);
    land->see({-2400, -600, 4800, 1200});
    for (int place = 0; place < plan.size(); place++) {
        SCOPED_TRACE(plan.places[size_t(place)].name);
        const Seconds lasts = land->build(place);
        EXPECT_GE(lasts, 0.5f);
        EXPECT_LE(lasts, 5);
        const Point at = land->placeAt(place);
        EXPECT_LE(std::abs(at.x), 2400);
        EXPECT_LE(std::abs(at.y), 500);
        EXPECT_FALSE(ChapterLand::icon(GetParam(), place, {80, 80})->children().empty());
    }
    for (int frame = 0; frame < 400; frame++) Stage::get().frame(1 / 60.f);
    for (int place = 0; place < plan.size(); place++) land->finish(place);
    for (const int field : {0, 1}) {
        ASSERT_NE(land->field(field), nullptr);
        EXPECT_EQ(land->field(field)->some(14).size(), 14U);
    }
}

INSTANTIATE_TEST_SUITE_P(Chapters, ChapterLandTest, testing::Range(0, farm::chapterCount));

} // namespace
