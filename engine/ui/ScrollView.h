// A window on something larger, pulled about with a finger. It glides on when let go, and springs back at its ends.
#pragma once

#include "engine/core/Node.h"

namespace engine {

class ScrollView : public Node {
public:
    bool init() override;
    bool init(Size);

    /// What is seen through the window: add children here. Its size is at least that of the window.
    const NodePtr& inner() const { return inner_; }
    void setInnerSize(Size);
    /// The place of the inner node's bottom left, kept within its ends.
    void setInnerPosition(Point);
    Point innerPosition() const;
    void setDirections(bool sideways, bool upright);
    void setEnabled(bool on) { enabled = on; }
    void setBounce(bool on) { bounces = on; }

    /// 0: the left or the top end, 100: the other, in t seconds (0: at once).
    void scrollToPercent(float sideways, float upright, Seconds t);
    /// Called whenever the inner node has moved.
    void onScroll(std::function<void()> call) { moved = std::move(call); }
    bool dragging() const { return finger >= 0; }

    void setSize(Size) override;
    void paint(Painter&, const Transform& parent, const Tint&) const override;

private:
    void put(Point);
    void glide(Seconds);
    Point within(Point) const;
    NodePtr inner_;
    std::function<void()> moved;
    Point speed, grabbed;
    int finger = -1;
    bool sideways = false, upright = true, enabled = true, bounces = true;
};

} // namespace engine
