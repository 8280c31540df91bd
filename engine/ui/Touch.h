// Fingers on the screen. What happened since the last frame is gathered and told at the beginning of the next one, so
// that a pinch sees both fingers where they are now. Touches go front to back, by drawing order: a listener that takes
// a touch hears the rest of it, and unless it lets the touch through, nobody behind it does.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Geometry.h"

namespace engine {

class Node;

struct Touch {
    int finger = 0;
    Point at, before, start; // on the screen, in design points
};

struct TouchListener {
    /// Says whether the listener takes this touch. Asked for touches anywhere on the screen: test Node::covers where it
    /// matters.
    std::function<bool(const Touch&)> began;
    std::function<void(const Touch&)> moved, ended, cancelled;
    bool letsThrough = false; // others behind hear a taken touch too
    bool dropped = false;     // its node no longer listens
};

enum class Key { back, enter, escape, left, right, up, down, space, f1, f12, other };

/// The fingers of the screen; one for the whole game.
class Touches {
public:
    static Touches& get();

    // ---- from the window, the driver and the game: heard in the next frame
    void press(int finger, Point);
    void drag(int finger, Point);
    void release(int finger, Point);
    void key(Key, bool down);
    /// Presses and releases at a point at once, also from inside another button's handler.
    void tap(Point);
    /// Every finger that is down is taken back: a call comes in, the scene changes.
    void cancelAll();

    /// The fingers that are down, as they are in this frame.
    const std::vector<Touch>& down() const { return fingers; }
    void onKey(Node& owner, std::function<void(Key, bool down)>);

    /// Tells the running scene what has happened since the last frame. While `deaf`, everything is dropped.
    void tell(Node* scene, bool deaf);

private:
    struct Event {
        enum { pressed, dragged, released, keyed } kind;
        int finger = 0;
        Point at;
        Key key = Key::other;
        bool down = false;
    };
    struct Taken {
        int finger;
        std::weak_ptr<Node> node;
        std::shared_ptr<TouchListener> listener;
    };
    struct KeyListener {
        std::weak_ptr<Node> node;
        std::function<void(Key, bool)> call;
    };

    void begin(Node& scene, const Touch&);
    std::vector<Event> gathered;
    std::vector<Touch> fingers;
    std::vector<Taken> taken;
    std::vector<KeyListener> keys;
};

} // namespace engine
