#include "engine/core/Node.h"

#include <cassert>
#include <numbers>
#include <utility>

#include "engine/core/Events.h"
#include "engine/core/Scheduler.h"
#include "engine/ui/Touch.h"

namespace engine {

namespace {
constexpr float radians = std::numbers::pi_v<float> / 180;

struct Tick {
    Seconds interval; // 0: every frame
    std::function<void(Seconds)> call;
    std::string key;
    Seconds elapsed = 0;
    bool ended = false;
};
} // namespace

// While a list is walked, what ends is only marked, so that a call may end itself, its neighbours or the whole node.
struct Node::Upkeep {
    struct Running {
        ActionPtr action;
        int tag;
        bool ended = false;
    };
    std::vector<Running> actions;
    std::vector<std::unique_ptr<Tick>> ticks;
    std::vector<std::shared_ptr<TouchListener>> touches;
    bool walked = false, anyEnded = false;

    void end(Running& one) {
        if (one.ended) return;
        one.ended = anyEnded = true;
        one.action->stopped();
    }
    void end(Tick& one) { one.ended = anyEnded = true; }
    void sweep() {
        anyEnded = false;
        std::erase_if(actions, [](const auto& a) { return a.ended; });
        std::erase_if(ticks, [](const auto& t) { return t->ended; });
    }
    bool busy() const {
        return !ticks.empty() ||
               std::any_of(actions.begin(), actions.end(), [](const auto& a) { return !a.action->resting(); });
    }
};

Node::Node() = default;

Node::~Node() {
    Scheduler::get().remove(*this);
    endUpkeep();
    for (auto& c : children_) c->parent_ = nullptr;
}

Node::Upkeep& Node::upkeep() {
    if (!upkeep_) upkeep_ = std::make_unique<Upkeep>();
    return *upkeep_;
}

// ---- place

void Node::setSize(Size s) {
    if (s == size_) return;
    size_ = s;
    shaped_ = false;
}

void Node::setAnchor(Point a) {
    anchor_ = a;
    shaped_ = false;
}

void Node::setScale(float x, float y) {
    scale_ = {x, y};
    shaped_ = false;
}

void Node::setRotation(float degrees) {
    rotation_ = degrees;
    shaped_ = false;
}

void Node::setSkew(float x, float y) {
    skew_ = {x, y};
    shaped_ = false;
}

void Node::setZ(int z) {
    if (z == z_) return;
    z_ = z;
    if (parent_) parent_->sorted_ = false;
}

bool Node::shown() const {
    for (const Node* n = this; n; n = n->parent_) {
        if (!n->visible_) return false;
    }
    return true;
}

void Node::shape() const {
    Transform t{scale_.x, 0, 0, scale_.y, 0, 0};
    if (skew_.x != 0 || skew_.y != 0) {
        t = Transform{1, std::tan(skew_.y * radians), std::tan(skew_.x * radians), 1, 0, 0} * t;
    }
    if (rotation_ != 0) {
        const float cosine = std::cos(rotation_ * radians), sine = std::sin(rotation_ * radians);
        t = Transform{cosine, -sine, sine, cosine, 0, 0} * t;
    }
    const Point turning = t(Point{anchor_.x * size_.width, anchor_.y * size_.height});
    t.tx = -turning.x;
    t.ty = -turning.y;
    shape_ = t;
    shaped_ = true;
}

Transform Node::toParent() const {
    if (!shaped_) shape();
    Transform t = shape_;
    t.tx += position_.x;
    t.ty += position_.y;
    return t;
}

Transform Node::toWorld() const {
    Transform t = toParent();
    for (const Node* p = parent_; p; p = p->parent_) t = p->toParent() * t;
    return t;
}

bool Node::standsOn(const Node* other) const {
    const Node* part = this;
    while (part && part != other) part = part->parent();
    return part != nullptr;
}

Point Node::worldPosition() const {
    return parent_ ? parent_->worldPoint(position_) : position_;
}

Point Node::positionFor(Point world) const {
    return parent_ ? parent_->ownPoint(world) : world;
}

bool Node::covers(Point world) const {
    return Rect{0, 0, size_.width, size_.height}.contains(ownPoint(world));
}

// ---- family

void Node::sort() const {
    if (sorted_) return;
    std::sort(children_.begin(), children_.end(),
              [](const auto& a, const auto& b) { return a->z_ != b->z_ ? a->z_ < b->z_ : a->arrival_ < b->arrival_; });
    sorted_ = true;
}

const std::vector<NodePtr>& Node::children() const {
    sort();
    return children_;
}

void Node::add(const NodePtr& child) {
    assert(child && !child->parent_ && child.get() != this);
    static unsigned arrivals = 0;
    child->arrival_ = ++arrivals;
    if (!children_.empty() && children_.back()->z_ > child->z_) sorted_ = false;
    children_.push_back(child);
    child->parent_ = this;
    if (running_) child->setRunning(true);
}

void Node::add(const NodePtr& child, int z) {
    child->z_ = z;
    add(child);
}

void Node::add(const NodePtr& child, int z, std::string name) {
    child->name_ = std::move(name);
    add(child, z);
}

NodePtr Node::child(std::string_view name) const {
    for (const auto& c : children()) {
        if (c->name_ == name) return c;
    }
    return nullptr;
}

void Node::remove() {
    if (!parent_) return;
    const auto alive = shared_from_this();
    Node* from = parent_;
    std::erase(from->children_, alive);
    parent_ = nullptr;
    setRunning(false);
    endUpkeep();
}

void Node::removeChildren() {
    while (!children_.empty()) children_.back()->remove();
}

void Node::changeParent(Node& newParent, int z) {
    assert(parent_);
    const auto alive = shared_from_this();
    const Transform onScreen = toWorld();
    std::erase(parent_->children_, alive);
    parent_ = nullptr;
    const bool wasRunning = running_;
    z_ = z;
    if (wasRunning && !newParent.running_) setRunning(false);
    newParent.add(alive);

    // What stands between the two parents is taken apart into scale, turn and skew again.
    const Transform t = newParent.toWorld().inverse() * onScreen;
    const float width = std::hypot(t.a, t.b), area = t.a * t.d - t.b * t.c;
    if (width > 0) {
        rotation_ = -std::atan2(t.b, t.a) / radians;
        scale_ = {width, area / width};
        const float slant = (t.a * t.c + t.b * t.d) / width;
        skew_ = {scale_.y != 0 ? std::atan(slant / scale_.y) / radians : 0, 0};
        shaped_ = false;
    }
    setPosition(t(Point{anchor_.x * size_.width, anchor_.y * size_.height}));
}

// ---- over time

void Node::setRunning(bool on) {
    if (on == running_) {
        return;
    }
    const auto alive = shared_from_this();
    running_ = on;
    if (on) {
        if (upkeep_) wake();
        onEnter();
    } else {
        Scheduler::get().remove(*this);
        onExit();
    }
    const auto family = children_;
    for (const auto& c : family) {
        if (c->parent_ == this) c->setRunning(on);
    }
}

void Node::endUpkeep() {
    if (subscribed_) events::unsubscribe(this);
    subscribed_ = false;
    if (upkeep_) {
        for (auto& a : upkeep_->actions) upkeep_->end(a);
        for (auto& t : upkeep_->ticks) upkeep_->end(*t);
        for (auto& l : upkeep_->touches) l->dropped = true;
        upkeep_->touches.clear();
        if (!upkeep_->walked) upkeep_->sweep();
    }
    for (const auto& c : children_) c->endUpkeep();
}

void Node::wake() {
    if (running_) Scheduler::get().add(*this);
}

void Node::run(const ActionPtr& action, int actionTag) {
    assert(action);
    upkeep().actions.push_back({action, actionTag});
    action->begin(*this);
    wake();
}

void Node::run(const ActionPtr& action) {
    run(action, action->tag);
}

void Node::stopActions() {
    if (!upkeep_) return;
    for (auto& a : upkeep_->actions) upkeep_->end(a);
}

void Node::stopAction(int tagOfAction) {
    if (!upkeep_) return;
    for (auto& a : upkeep_->actions) {
        if (a.tag == tagOfAction) upkeep_->end(a);
    }
}

int Node::actions() const {
    if (!upkeep_) return 0;
    return int(std::count_if(upkeep_->actions.begin(), upkeep_->actions.end(),
                             [](const auto& a) { return !a.ended && !a.action->resting(); }));
}

void Node::after(Seconds delay, std::function<void()> what) {
    run(sequence({wait(delay), call(std::move(what))}));
}

void Node::everyFrame(std::function<void(Seconds)> what, std::string key) {
    every(0, std::move(what), std::move(key));
}

void Node::every(Seconds interval, std::function<void(Seconds)> what, std::string key) {
    if (!key.empty()) stopTick(key);
    upkeep().ticks.push_back(std::make_unique<Tick>(Tick{interval, std::move(what), std::move(key)}));
    wake();
}

void Node::stopTick(std::string_view key) {
    if (!upkeep_) return;
    for (auto& t : upkeep_->ticks) {
        if (t->key == key) upkeep_->end(*t);
    }
}

bool Node::step(Seconds dt) {
    if (!upkeep_ || !running_) return false;
    if (paused_) return true;

    // What is added during the walk has its first step in the next frame.
    Upkeep& all = *upkeep_;
    const bool inside = std::exchange(all.walked, true); // a hurried show lets time pass inside a call
    for (size_t i = 0, n = all.ticks.size(); i < n && running_; i++) {
        Tick& tick = *all.ticks[i];
        if (tick.ended) continue;
        if (tick.interval <= 0) {
            tick.call(dt);
            continue;
        }
        // A hair of tolerance, so that 60 frames of 1/60 s make a second in spite of rounding.
        for (tick.elapsed += dt; tick.elapsed >= tick.interval * 0.9999f && !tick.ended && running_;) {
            tick.elapsed -= tick.interval;
            tick.call(tick.interval);
        }
    }
    for (size_t i = 0, n = all.actions.size(); i < n && running_; i++) {
        Action& action = *all.actions[i].action;
        if (all.actions[i].ended || action.resting()) continue;
        if (!action.step(*this, dt)) all.end(all.actions[i]);
    }
    all.walked = inside;
    if (all.anyEnded && !inside) all.sweep();
    return all.busy();
}

// ---- listening

void Node::on(std::string_view event, std::function<void()> what) {
    subscribed_ = true;
    events::subscribe(this, event, std::move(what));
}

void Node::listen(TouchListener listener) {
    upkeep().touches.push_back(std::make_shared<TouchListener>(std::move(listener)));
}

void Node::stopListening() {
    if (!upkeep_) return;
    for (auto& l : upkeep_->touches) l->dropped = true;
    upkeep_->touches.clear();
}

const std::vector<std::shared_ptr<TouchListener>>& Node::touchListeners() const {
    static const std::vector<std::shared_ptr<TouchListener>> none;
    return upkeep_ ? upkeep_->touches : none;
}

// ---- drawing

void Node::paint(Painter& painter, const Transform& parent, const Tint& tint) const {
    if (!visible_ || opacity_ == 0) return;
    const Transform world = parent * toParent();
    const Tint own = tint.under(colour_, opacity_);
    if (children_.empty()) return draw(painter, world, own);
    const auto& family = children();
    auto next = family.rbegin();
    for (; next != family.rend() && (*next)->z_ >= 0; ++next) (*next)->paint(painter, world, own);
    draw(painter, world, own);
    for (; next != family.rend(); ++next) (*next)->paint(painter, world, own);
}

} // namespace engine
