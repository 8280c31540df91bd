// A token goes from place to place. The rules have decided where it ends, and the player has what it finds there; it
// only shows the way:
//
//     const auto token = find<Figure>(panel, res::token);
//     standAt(*token, placeOf(town::square()));
//     beginStory();                                        // a tap brings it there at once
//     walk(*token, {placeOf(4), placeOf(5)}, 0.23f, {
//         .arrives = [this](int step) { showCash(step); }, // 0, 1 ...
//         .ends = [this] { endStory(); },
//     });
//
// It is a layout with the clips "rests" and "hops", such as board/panda.csb (resources/layouts/shared/board.layout).
#pragma once

#include <functional>
#include <vector>

#include "engine/layout/Figure.h"

/// Boards are seen at a slant: who stands lower on the screen is in front. Its z is its height with a minus.
void standAt(engine::Node&, engine::Point);

/// One hop, without a way; and back to its feet.
void leap(engine::Figure& token, engine::Seconds lasts);
void rest(engine::Figure& token);

struct Walk {
    std::function<void(int step)> arrives = {};
    std::function<void()> ends = {};
};
void walk(engine::Figure& token, const std::vector<engine::Point>& way, engine::Seconds each, Walk);
