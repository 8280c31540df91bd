// What happens where a token stands: its place gives way, and what was found there rises from it.
//
//     tread(find(board, series(res::square, 4)));
//     showFound(*board, place, "+203");
//     showFound(*board, place, "1,000", "ui/coin.png");
//
// What rises is the layout board/found.csb (resources/layouts/shared/board.layout).
#pragma once

#include <string_view>

#include "engine/core/Node.h"

/// It sinks a little, and comes up again.
void tread(engine::Node& place);
/// One die less is on the badge of the button that throws them.
void nod(engine::Node& badge);
void showFound(engine::Node& board, engine::Point place, std::string_view words, std::string_view picture = {});
