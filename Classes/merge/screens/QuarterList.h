// All that a quarter of the town still takes and has taken, in a column that slides in from the left.
#pragma once

#include "engine/ui/Button.h"
#include "merge/rules/BuildMap.h"

class BakeDestructorItemList : public engine::Node {
public:
    using Node::init;
    /// Its part of the town's layout.
    bool init(const engine::NodePtr& column);
    void show(int phase);
    std::function<void(MergeItemData)> onItem;

private:
    void slide();
    engine::NodePtr column;
    int phase = -1;
    bool open = false;
};
