// A board of cells in rows and columns. Each is a copy of one small layout, drawn around its own middle; the part of
// the screen that the grid is put on says how much room all of them share:
//
//     grid = addGrid(find(panel, res::maze), 10, 7, PartName(res::maze_cell));
//     find(grid->cell(34), res::hedge)->setVisible(false);
//     grid->onTap([this](int cell) { hop(cell); });
//
// Cells are counted from 0, row by row from the upper left; a lower row lies in front. Tokens (Token.h) stand at
// middle(cell) of another node, which has the same place and size and the next line in the layout. On the grid itself
// the cells would hide them, as they hide all that has a z below 0.
#pragma once

#include <functional>
#include <string_view>

#include "engine/core/Node.h"

class Grid : public engine::Node {
public:
    static constexpr int nowhere = -1;

    using Node::init;
    bool init(engine::Size, int columns, int rows, std::string_view cellLayout);

    const engine::NodePtr& cell(int which) const { return cells[size_t(which)]; }
    engine::Point middle(int cell) const;
    /// The cell at a point of the screen, or `nowhere`.
    int under(engine::Point world) const;
    /// A finger comes down on a cell and is let go there.
    void onTap(std::function<void(int cell)>);

private:
    int columns = 1, rows = 1;
    std::vector<engine::NodePtr> cells;
};

std::shared_ptr<Grid> addGrid(const engine::NodePtr& place, int columns, int rows, std::string_view cellLayout);
