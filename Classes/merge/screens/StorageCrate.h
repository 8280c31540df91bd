// The storage's crate beside the board: what is dropped on it is put away.
#pragma once

#include "engine/ui/Button.h"
#include "merge/screens/MergeBoardLayer.h"

class ItemButtonEvidence : public engine::Node, public DropPlace {
public:
    using Node::init;
    bool init(const engine::NodePtr& crate, std::function<void()> whenFull);

    void hover(engine::Point world, int cell) override;
    void leave() override;
    bool take(engine::Point world, int cell) override;

private:
    bool isOver(engine::Point world) const;
    engine::NodePtr crate;
    std::function<void()> full;
    float drawn = 1;   // so large; smaller on a tablet
    bool wide = false; // something is held over it
};
