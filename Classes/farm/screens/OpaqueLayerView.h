// The map of the farm's five lands: how far each is built, and the way there.
#pragma once

#include "engine/ui/Button.h"
#include "shell/Popup.h"

class OpaqueLayerView : public Popup {
public:
    bool init() override;

private:
    ButtonPtr land(int chapter) const;
    void show(int chapter);
    void choose(int chapter);
};

/// Its place in the hub's row at the foot.
class NodeBorrowMap : public engine::Node {
public:
    using Node::init;
    bool init(engine::Node& home);
};
