#include "events/board/Grid.h"

#include "engine/layout/Layout.h"
#include "engine/ui/Touch.h"

using namespace engine;

bool Grid::init(Size whole, int itsColumns, int itsRows, std::string_view cellLayout) {
    columns = itsColumns;
    rows = itsRows;
    setSize(whole);
    for (int i = 0; i < columns * rows; i++) {
        cells.push_back(layout::load(cellLayout));
        cells.back()->setPosition(middle(i));
        add(cells.back(), 0, "cell" + std::to_string(i));
    }
    return true;
}

Point Grid::middle(int cell) const {
    const int column = cell % columns, row = cell / columns;
    return {(float(column) + 0.5f) * size().width / float(columns),
            (float(rows - row) - 0.5f) * size().height / float(rows)};
}

int Grid::under(Point world) const {
    if (!covers(world)) return nowhere;
    const Point at = ownPoint(world);
    const int column = int(at.x / size().width * float(columns)), row = int(at.y / size().height * float(rows));
    return std::min(column, columns - 1) + (rows - 1 - std::min(row, rows - 1)) * columns;
}

void Grid::onTap(std::function<void(int)> call) {
    listen({.began = [this](const Touch& touch) { return under(touch.at) != nowhere; },
            .ended =
                [this, call = std::move(call)](const Touch& touch) {
                    const int cell = under(touch.at);
                    if (cell != nowhere && cell == under(touch.start)) call(cell);
                }});
}

std::shared_ptr<Grid> addGrid(const NodePtr& place, int columns, int rows, std::string_view cellLayout) {
    const auto grid = create<Grid>(place->size(), columns, rows, cellLayout);
    place->add(grid);
    return grid;
}
