// The shortest widget there is: a layout with a button, to begin a new one from.
#pragma once

#include "engine/core/Node.h"

class ItemTemplate : public engine::Node {
public:
    bool init() override;
    void setRootWell(const engine::NodePtr& root, engine::Node& parent);
};
