// The board under the thumb: a finger picks a thing up, and it follows in the same frame; let go over its twin the two
// become one, elsewhere it swaps, or goes where it belongs. A tap selects, and another one uses.
#pragma once

#include "engine/ui/Touch.h"
#include "events/board/Grid.h"
#include "merge/screens/MergeItemNode.h"

/// Something beside the board that takes what is dropped on it.
struct DropPlace {
    virtual ~DropPlace() = default;
    /// A held thing is over this point of the screen, or no longer beside the board.
    virtual void hover(engine::Point world, int cell) = 0;
    virtual void leave() = 0;
    /// It's let go here: true when it has been taken off the board.
    virtual bool take(engine::Point world, int cell) = 0;
};

class MergeBoardLayer : public engine::Node {
public:
    /// The one on the screen; null where there is none.
    static inline MergeBoardLayer* instance = nullptr;

    using Node::init;
    /// On the part of the screen that the cells lie on.
    bool init(const engine::NodePtr& place);
    void onExit() override;

    int selected() const { return chosen; }
    void select(int cell);
    std::function<void(int cell)> onSelect;
    DropPlace* beside = nullptr;

    /// Things come one after the other, each from a place on the screen; the last place is that of all further ones.
    void arrive(const std::vector<merge::Placed>&, const std::vector<engine::Point>& from);
    engine::NodePtr cell(int which) const { return grid->cell(which); }

private:
    bool pick(const engine::Touch&);
    void drag(const engine::Touch&);
    void letGo(const engine::Touch&);
    void sink(MergeItemData, int from);
    void putBack();
    void drop(int to);
    void tap();
    void refresh();
    void pulse();
    void lightUp(int twin);
    engine::Point way(int from, int to) const { return grid->middle(from) - grid->middle(to); }

    std::shared_ptr<Grid> grid;
    std::vector<MergeItemNode> things;
    merge::Things shown;
    engine::NodePtr frame, shine;
    int chosen = merge::nowhere, held = merge::nowhere;
    bool dragging = false;
    int idle = 0, hints = 0; // seconds since the last merge; pairs that will show themselves
};
