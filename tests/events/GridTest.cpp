#include "events/board/Grid.h"

#include <gtest/gtest.h>

#include "engine/core/Stage.h"
#include "engine/ui/Touch.h"

using namespace engine;

namespace {

struct GridTest : testing::Test {
    NodePtr scene = create<Node>(), place = create<Node>();
    std::shared_ptr<Grid> grid;

    void SetUp() override {
        place->setSize({700, 200});
        place->setPosition(30, 40);
        place->setScale(0.8f);
        scene->add(place);
        grid = addGrid(place, 7, 4, "no_such_layout.csb");
        Stage::get().replace(scene);
        Stage::get().frame(0.1f);
    }
    void TearDown() override { Stage::get().clear(); }
    Point onScreen(int cell, Point aside = {}) { return grid->worldPoint(grid->middle(cell) + aside); }
};

TEST_F(GridTest, AFingerMeansTheCellThatStandsThere) {
    EXPECT_EQ(grid->middle(0), (Point{50, 175}));
    EXPECT_EQ(grid->middle(27), (Point{650, 25}));
    for (int cell = 0; cell < 28; cell++) {
        EXPECT_EQ(grid->cell(cell)->worldPosition(), onScreen(cell));
        for (const Point aside : {Point{-49, -24}, Point{49, 24}}) EXPECT_EQ(grid->under(onScreen(cell, aside)), cell);
    }
    EXPECT_EQ(grid->under(onScreen(6, {51, 0})), Grid::nowhere);
    EXPECT_EQ(grid->under(onScreen(27, {0, -26})), Grid::nowhere);
}

TEST_F(GridTest, ATapThatEndsOnAnotherCellIsNone) {
    std::vector<int> tapped;
    grid->onTap([&](int cell) { tapped.push_back(cell); });
    for (const auto& [from, to] : {std::pair{9, 9}, {9, 10}, {12, 12}}) {
        Touches::get().press(0, onScreen(from));
        Stage::get().frame(0.1f);
        Touches::get().release(0, onScreen(to));
        Stage::get().frame(0.1f);
    }
    EXPECT_EQ(tapped, (std::vector{9, 12}));
}

} // namespace
