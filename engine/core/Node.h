// A thing on the screen, with a place, a look that reaches its children, and what it does over time.
//
// A parent owns its children; whoever else remembers a node holds a std::weak_ptr. Actions, ticks, touch listeners and
// event subscriptions belong to their node and end at once when it is removed: no call of theirs comes afterwards.
// A node may remove itself, its parent or the whole scene from inside its own call: it lives until the call returns.
// What init() starts waits until the node stands in the running scene.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Action.h"
#include "engine/core/Geometry.h"

namespace engine {

class Painter;
class Node;
struct TouchListener;
using NodePtr = std::shared_ptr<Node>;

/// Makes a T and initialises it: create<LivesPopup>(3). Null when its init says false.
template <class T, class... Values>
std::shared_ptr<T> create(Values&&... values) {
    auto made = std::make_shared<T>();
    return made->init(std::forward<Values>(values)...) ? made : nullptr;
}

class Node : public std::enable_shared_from_this<Node> {
public:
    Node();
    Node(const Node&) = delete;
    Node& operator=(const Node&) = delete;
    virtual ~Node();
    virtual bool init() { return true; }

    // ---- place. A node's own space begins at the bottom left of its content size; the anchor (0 to 1 of that size) is
    // the point that lies on `position` and that it turns and scales about.
    Point position() const { return position_; }
    Size size() const { return size_; }
    Point anchor() const { return anchor_; }
    Point scale() const { return scale_; }
    float rotation() const { return rotation_; } // degrees, clockwise
    Point skew() const { return skew_; }         // degrees
    int z() const { return z_; }

    void setPosition(Point p) { position_ = p; }
    void setPosition(float x, float y) { position_ = {x, y}; }
    virtual void setSize(Size);
    void setAnchor(Point);
    void setScale(float both) { setScale(both, both); }
    void setScale(float x, float y); // negative mirrors
    void setRotation(float degrees);
    void setSkew(float x, float y);
    /// Higher lies in front; among equals the one added later.
    void setZ(int);

    // ---- look
    bool visible() const { return visible_; }
    uint8_t opacity() const { return opacity_; }
    Colour colour() const { return colour_; }
    void setVisible(bool on) { visible_ = on; }
    void setOpacity(int zeroTo255) { opacity_ = uint8_t(std::clamp(zeroTo255, 0, 255)); }
    void setColour(Colour c) { colour_ = c; }
    /// Visible, and so are all its parents.
    bool shown() const;

    // ---- identity
    const std::string& name() const { return name_; }
    void setName(std::string name) { name_ = std::move(name); }
    int tag = -1;           // free for the game; -1 unless set
    std::string customText; // the one text that a layout may give a node, such as a text's fitting box "200*60"

    // ---- family
    Node* parent() const { return parent_; }
    /// Whether this is the other one, or stands on it, however far below. Never on null.
    bool standsOn(const Node* other) const;
    const std::vector<NodePtr>& children() const; // back to front
    /// Adds at the node's own z, or at this one. The child must have no parent.
    void add(const NodePtr& child);
    void add(const NodePtr& child, int z);
    void add(const NodePtr& child, int z, std::string name);
    /// The first direct child of this name, or none.
    NodePtr child(std::string_view name) const;
    template <class T>
    std::shared_ptr<T> child(std::string_view name) const {
        return std::dynamic_pointer_cast<T>(child(name));
    }
    /// Leaves the parent; everything that it and its children were doing ends.
    void remove();
    void removeChildren();
    /// Changes parent and goes on with what it does. Keeps its place, turn and size on the screen.
    void changeParent(Node& newParent, int z);

    // ---- space
    Transform toParent() const; // from this node's space into its parent's
    Transform toWorld() const;
    Point worldPoint(Point own) const { return toWorld()(own); }
    Point ownPoint(Point world) const { return toWorld().inverse()(world); }
    /// Where the node's position lies on the screen, and the reverse: a point of the screen as a position for this
    /// node.
    Point worldPosition() const;
    Point positionFor(Point world) const;
    /// Whether a point of the screen lies on the content size.
    bool covers(Point world) const;

    // ---- over time
    void run(const ActionPtr&);
    void run(const ActionPtr&, int actionTag);
    /// Ends all actions, the running timeline among them; ticks go on.
    void stopActions();
    void stopAction(int tag);
    int actions() const; // how many run, resting ones not counted
    /// Calls once after a while, unless the node ends first.
    void after(Seconds, std::function<void()>);
    /// For whoever calls back later, with whatever they tell then: calls only while this node still stands in the
    /// running scene.
    template <class Call>
    auto whileHere(Call what) const {
        return [itself = weak_from_this(), what = std::move(what)](auto... told) -> void {
            if (const auto alive = itself.lock(); alive && alive->running()) what(std::move(told)...);
        };
    }
    /// Calls every frame with the frame's length.
    void everyFrame(std::function<void(Seconds)>, std::string key = {});
    /// Calls first after one interval. An interval shorter than a frame comes several times in it, each with its exact
    /// length.
    void every(Seconds interval, std::function<void(Seconds)>, std::string key = {});
    /// A tick with a key replaces the one that had it.
    void stopTick(std::string_view key);
    /// Stops the node's own actions and ticks for a while; its children go on.
    void pause() { paused_ = true; }
    void resume() { paused_ = false; }

    // ---- listening
    /// Hears a named event until it is removed (see events::post).
    void on(std::string_view event, std::function<void()>);
    /// Hears touches on the screen, front to back (see engine/ui/Touch.h).
    void listen(TouchListener);
    void stopListening();
    const std::vector<std::shared_ptr<TouchListener>>& touchListeners() const;
    /// Whether children are neither seen nor touched at this point of the screen: outside the window of a list.
    virtual bool cutsOff(Point /*world*/) const { return false; }

    // ---- the scene
    bool running() const { return running_; } // stands in the running scene
    /// When the node begins to stand in the running scene, and when it no longer does. Call the base's.
    virtual void onEnter() {}
    virtual void onExit() {}

    // ---- drawing, from front to back: what lies above something else is drawn before it
    /// Draws what is the node's own, in its own space; children are drawn around it by their z (below 0: behind).
    virtual void draw(Painter&, const Transform& /*world*/, const Tint&) const {}
    /// Draws the node and its children. Overridden where children are clipped or drawn elsewhere.
    virtual void paint(Painter&, const Transform& parent, const Tint&) const;

    /// For the engine: enters or leaves the running scene with all children; moves on by dt.
    void setRunning(bool);
    bool step(Seconds dt);
    /// Something is to happen here as time passes.
    bool busy() const { return scheduled_ >= 0; }
    /// For the engine: a resting action has something to do again.
    void wake();

private:
    friend class Scheduler;
    struct Upkeep; // what only nodes need that do something
    Upkeep& upkeep();
    void endUpkeep();
    void shape() const;
    void sort() const;

    Point position_, anchor_, scale_{1, 1}, skew_;
    Size size_;
    float rotation_ = 0;
    int z_ = 0;
    Colour colour_;
    uint8_t opacity_ = 255;
    bool visible_ = true, running_ = false, paused_ = false, subscribed_ = false;
    int scheduled_ = -1;   // its place there; -1: it isn't
    unsigned arrival_ = 0; // decides who lies in front among equals
    mutable bool sorted_ = true, shaped_ = true;
    mutable Transform shape_; // scale, skew and turn about the anchor; the position only shifts it
    Node* parent_ = nullptr;
    mutable std::vector<NodePtr> children_;
    std::string name_;
    std::unique_ptr<Upkeep> upkeep_;
};

} // namespace engine
