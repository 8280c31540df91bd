// Knows the nodes that have something to do. A node at rest costs nothing: it isn't in here.
#pragma once

#include <memory>
#include <vector>

#include "engine/core/Geometry.h"

namespace engine {

class Node;

class Clockwork {
public:
    static Clockwork& get();

    /// The node is stepped from the next frame on, until it has nothing more to do or leaves the running scene.
    void add(Node&);
    void step(Seconds dt);
    int nodes() const { return int(busy.size() + added.size()); }

private:
    std::vector<std::weak_ptr<Node>> busy, added;
};

} // namespace engine
