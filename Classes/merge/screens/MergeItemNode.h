// How a thing lies on a cell of the merge board: its picture, the light, bubble, clock or mark that says how it is, and
// how it moves. It decides nothing: the board (rules/MergeBoard.h) says what lies there.
#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/ui/Widgets.h"
#include "merge/rules/MergeBoard.h"

class MergeItemNode {
public:
    /// The cell's layout, as the grid has made it.
    explicit MergeItemNode(const engine::NodePtr& cell);

    void show(const merge::Thing&);
    /// Only what changes by itself while nothing is done: a rest that goes on.
    void refresh();

    // ---- Places are seen from the cell's middle
    /// Under a finger.
    void hold(engine::Point);
    engine::Point at() const { return thing->position(); }
    /// Where it belongs, at once.
    void rest();
    /// Comes to its cell from elsewhere, and settles there.
    void come(engine::Point from);
    /// Leaps there, out of something that has given it. It lands after this time.
    static constexpr engine::Seconds leaps = 0.5f;
    void leap(engine::Point from, engine::Seconds delay = 0);
    /// Two of these have become what lies here now.
    void grow(MergeItemData from);
    void nudge();
    /// The bubble bursts, whatever was in it.
    void pop();

private:
    void inFront(engine::Seconds);
    engine::NodePtr cell, thing, light, glow, needed, bubble, feed;
    std::shared_ptr<engine::Sprite> picture, clock;
    merge::Thing shown;
};
