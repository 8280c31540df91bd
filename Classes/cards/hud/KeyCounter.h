// The keys that are still on the table. All of them open the next one; a level with a single table has none.
#pragma once

#include "engine/core/Node.h"

class NodeUIExtraCake : public engine::Node {
public:
    /// Takes over a layout that stands on the screen already, and joins `parent`.
    void setRootWell(const engine::NodePtr& root, engine::Node& parent, int tables);
    void PolygonKeyCount(int n);
    /// The keys while another table follows, else an open lock.
    void showDefinition(bool keys);

    engine::NodePtr key; // what flying keys come to

private:
    engine::NodePtr body;
};
