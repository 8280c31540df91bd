// A window on something larger, pulled about with a finger. It glides on when let go, and springs back at its ends.
// Buttons on it work as anywhere; a press that turns into a pull is cancelled, and the list moves instead.
#pragma once

#include "engine/core/Node.h"

namespace engine {

class ScrollView : public Node {
public:
    ScrollView();
    bool init() override { return true; }
    bool init(Size);

    /// What is seen through the window: add children here. Its size is at least that of the window. Rows with a size
    /// cost nothing while they are out of sight.
    const NodePtr& inner() const { return inner_; }
    /// Keeps what stands at the top left.
    void setInnerSize(Size);
    /// The place of the inner node's bottom left, kept within its ends.
    void setInnerPosition(Point);
    Point innerPosition() const { return inner_->position(); }
    void setDirections(bool sideways, bool upright);

    /// 0: the left or the top end, 100: the other, in t seconds (0: at once).
    void scrollToPercent(float sideways, float upright, Seconds t);
    /// Called whenever the inner node has moved.
    void onScroll(std::function<void()> call) { moved = std::move(call); }
    bool dragging() const { return pulled; }

    void setSize(Size) override;
    void paint(Painter&, const Transform& parent, const Tint&) const override;
    bool cutsOff(Point world) const override { return !covers(world); }
    void onExit() override;

private:
    void put(Point);
    void pull(Point by);
    void glide(Seconds);
    void rest();
    Point within(Point) const;
    NodePtr inner_;
    std::function<void()> moved;
    Point speed, travelled; // points a second; since the last frame
    static constexpr int nobody = -1'000'000;
    int finger = nobody;
    bool pulled = false; // the finger has claimed the list
    bool sideways = false, upright = true;
};

} // namespace engine
