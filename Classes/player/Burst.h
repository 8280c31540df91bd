// A burst: the parts of a layout fly apart, turn and fade. The layout's text says how, "start*30*distance*50":
//
//     start     their size at the beginning, in percent
//     end       ... and at the end
//     distance  how far beyond their place they fly
//     time      in frames, 60 a second
#pragma once

#include <string_view>

#include "engine/core/Node.h"

class NodeShapeOperand : public engine::Node {
public:
    /// Bursts at once, as a child of `parent`, and is gone when it is over.
    void setApiCsb(std::string_view layoutFile, engine::Node& parent);
};
