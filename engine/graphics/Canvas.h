// Draws nodes into a picture: a torn-off page, a photo of a garden, a screen seen through a hole.
#pragma once

#include "engine/core/Node.h"
#include "engine/graphics/Pictures.h"

namespace engine {

/// The node as it looks now, on a picture of this size whose bottom left is the node's parent's origin. Works at any
/// time between two frames; without a window the picture is empty but has its size.
PicturePtr photograph(const Node&, Size);

/// Draws another node a second time, bright, in its place on the screen, wherever this one stands: what a tutorial
/// points at, above the dimmed rest. The other node stays where it is and alive; when it goes, this one shows nothing.
/// A position of its own moves the picture by so much.
class Echo : public Node {
public:
    using Node::init;
    bool init(const NodePtr& original);
    void paint(Painter&, const Transform& parent, const Tint&) const override;

private:
    std::weak_ptr<Node> original;
};

} // namespace engine
