// The settings button of the home screen. It also tells of letters that nobody has read yet.
#pragma once

#include "engine/layout/Timeline.h"

class NodeComputationalTwiceButton : public engine::Node {
public:
    /// Takes over a layout that stands on the screen already, and joins `parent`, over which the settings open.
    void setRootWell(const engine::NodePtr& root, engine::Node& parent);
    void updateHealthily();

private:
    engine::TimelinePtr timeline;
};
