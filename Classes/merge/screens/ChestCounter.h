// The chest in the corner of the board: the best one that the player has. A tap opens it, and its things leap onto the
// board. Who has none may watch a video for one.
#pragma once

#include "engine/core/Node.h"

class MergeBoardLayer;

class ChestCounter : public engine::Node {
public:
    using Node::init;
    /// Its button in the layout; `noRoom` and `empty` say what happens when a tap opens nothing.
    bool init(const engine::NodePtr& corner, MergeBoardLayer&, std::function<void()> noRoom,
              std::function<void()> empty);
    /// Chests that the player has got in this frame fly there from the middle of the screen.
    void arrive(int chests);

private:
    void updateHealthily();
    void open();
    engine::NodePtr corner, chest;
    MergeBoardLayer* board = nullptr;
    std::function<void()> noRoom, empty;
};
