// Knows the nodes that have something to do. A node at rest costs nothing: it isn't in here.
#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/core/Geometry.h"

namespace engine {

class Node;

class Scheduler {
public:
    static Scheduler& get();

    /// The node is stepped from the next frame on, until it has nothing more to do.
    void add(Node&);
    /// It leaves the running scene. If this comes from inside its own step, it lives until that returns.
    void remove(Node&);
    void step(Seconds dt);
    int nodes() const {
        return int(std::ranges::count_if(nodes_, [](const Node* n) { return n; }));
    }

private:
    std::vector<Node*> nodes_; // null: gone
    bool gaps = false;         // any that is null
    Node* stepped = nullptr;
    std::shared_ptr<Node> held;
};

} // namespace engine
