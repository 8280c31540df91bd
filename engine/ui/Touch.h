// Fingers on the screen. What happened since the last frame is gathered and told at the beginning of the next one, so
// that a pinch sees both fingers where they are now. A touch goes front to back, by drawing order: a listener that
// takes it hears the rest of it, and unless it lets the touch through, nobody behind it does. Hidden nodes and what is
// cut off by a window hear nothing; see-through ones do.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Geometry.h"

namespace engine {

class Node;

struct Touch {
    int finger = 0;
    Point at, before, start; // on the screen, in design points; `before`: when it was last told
};

enum class Key { back, enter, escape, left, right, up, down, space, f1, f12, other };

/// What a node hears (see Node::listen). Calls may be left out.
struct TouchListener {
    /// Says whether the listener takes this touch. Asked for touches anywhere on the screen: test Node::covers where it
    /// matters.
    std::function<bool(const Touch&)> began;
    std::function<void(const Touch&)> moved, ended, cancelled;
    std::function<void(Key, bool down)> key; // each key, whoever else hears it
    bool letsThrough = false;                // others behind hear a taken touch too
    bool follows = false; // hears also what something standing on its node has taken: a list under its buttons
    bool dropped = false; // its node no longer listens
};

/// The fingers and keys of the game; one for the whole game.
class Touches {
public:
    static Touches& get();

    // ---- from the window and the driver: heard in the next frame
    void press(int finger, Point); // on the stage; what lies around it hears nothing
    void drag(int finger, Point);
    void release(int finger, Point);
    void key(Key, bool down);

    // ---- from the game
    /// Presses and releases at a point at once, also from inside another button's handler.
    void tap(Point);
    /// The finger is this node's alone from now on; everybody else who took it hears that it is cancelled.
    void claim(int finger, const Node& by);
    /// Every finger that is down is taken back: a call comes in, the scene changes.
    void cancelAll();
    /// The fingers that are down, as they are in this frame.
    const std::vector<Touch>& down() const { return fingers; }
    /// Where a finger was let go last, and when (see Stage::time).
    struct Tap {
        Point at;
        double when = -1000;
    };
    const Tap& lastTap() const { return tapped; }
    /// The nodes that hear of a finger that is down, the front-most first.
    std::vector<std::shared_ptr<Node>> takers(int finger) const;

    /// Tells the running scene what has happened since the last frame. While `deaf`, everything is dropped.
    void tell(Node* scene, bool deaf);

private:
    struct Event {
        enum Kind { pressed, dragged, released, keyed } kind;
        int finger = 0;
        Point at;
        Key key = Key::other;
        bool down = false;
    };
    /// A listener and the node it belongs to.
    struct Ear {
        std::weak_ptr<Node> node;
        std::shared_ptr<TouchListener> listener;
        int finger = 0;
        bool operator==(const Ear&) const;
        bool hears() const;
    };
    using Call = std::function<void(const Touch&)> TouchListener::*;

    static void listeners(Node&, const Point* at, std::vector<Ear>& frontToBack);
    void begin(Node& scene, const Touch&);
    void end(const Touch&, Call how);
    void tellLast(Touch, Call last, const Node* but);
    void tellMoves();
    void tellKey(Node& scene, const Event&);

    std::vector<Event> gathered;
    std::vector<Touch> fingers;
    std::vector<Ear> taken;
    Tap tapped;
    unsigned cancellations = 0;
};

} // namespace engine
