// What a node does over time. Actions are made by the functions below and started with Node::run:
//
//     card->run(sequence({wait(0.3f), moveTo(0.5f, place), call([this] { landed(); })}));
//
// An action runs on one node at a time. Time left over from one step of a sequence goes to the next, and a short
// repeat runs several rounds in one frame. Relative and absolute moves that run side by side add up.
#pragma once

#include <functional>
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Geometry.h"

namespace engine {

class Node;

class Action {
public:
    explicit Action(Seconds lasts) : duration(lasts) {}
    virtual ~Action() = default;

    static constexpr Seconds endless = std::numeric_limits<Seconds>::infinity();
    const Seconds duration;

    /// The node takes it on: from the beginning, whatever it did before.
    void begin(Node& node) {
        elapsed = 0;
        start(node);
    }
    /// Notes where the node stands now.
    virtual void start(Node&) {}
    /// Brings the node to where it is `time` seconds into the action. An easing may go below 0 or past the duration.
    /// The node lives until this returns, even when it is removed meanwhile.
    virtual void at(Node&, Seconds time) = 0;
    /// Moves on by dt. False: nothing more to do, take me off the node.
    virtual bool step(Node& node, Seconds dt);
    /// Called when the node drops it, finished or not.
    virtual void stopped() {}
    /// Stays on its node without costing anything until the node wakes it (a timeline at rest).
    bool resting() const { return rests; }

    int tag = -1; // for Node::stopAction

protected:
    bool rests = false;

private:
    Seconds elapsed = 0;
};

using ActionPtr = std::shared_ptr<Action>;
using Steps = std::vector<ActionPtr>;

// --- at once
ActionPtr call(std::function<void()> what);
ActionPtr show();
ActionPtr hide();
ActionPtr place(Point where);
/// Takes the node from its parent; the rest of its actions end with it.
ActionPtr removeSelf();

// --- over time; "By" is relative
ActionPtr wait(Seconds);
ActionPtr moveTo(Seconds, Point);
ActionPtr moveBy(Seconds, Point);
ActionPtr scaleTo(Seconds, float x, float y);
ActionPtr scaleTo(Seconds, float both);
ActionPtr scaleBy(Seconds, float x, float y);
ActionPtr scaleBy(Seconds, float both);
ActionPtr rotateTo(Seconds, float degrees); // the short way round
ActionPtr rotateBy(Seconds, float degrees);
ActionPtr skewTo(Seconds, float x, float y);
ActionPtr fadeTo(Seconds, uint8_t opacity);
ActionPtr fadeIn(Seconds);
ActionPtr fadeOut(Seconds);
ActionPtr tintTo(Seconds, Colour);
/// A straight line plus `jumps` parabolas of this height; ends exactly on the point.
ActionPtr jumpTo(Seconds, Point, float height, int jumps = 1);
ActionPtr jumpBy(Seconds, Point, float height, int jumps = 1);
/// A cubic Bézier curve through absolute control points.
ActionPtr bezierTo(Seconds, Point control1, Point control2, Point end);
/// Any value that runs from `from` to `to`: the percent of a loading bar, a number that climbs.
ActionPtr follow(Seconds, float from, float to, std::function<void(float)> each);

// --- together
ActionPtr sequence(Steps);
ActionPtr together(Steps);
ActionPtr repeat(int times, ActionPtr);
ActionPtr forever(ActionPtr);

enum class Ease {
    sineIn,
    sineOut,
    sineInOut,
    cubicIn,
    cubicOut,
    cubicInOut,
    quartIn,
    quartOut,
    quartInOut,
    backIn,
    backOut,
    backInOut
};
float eased(Ease, float part);
/// Lets an action run along a curve; the action may itself be eased.
ActionPtr ease(Ease, ActionPtr);

} // namespace engine
