#include "engine/ui/Touch.h"

#include <algorithm>
#include <utility>

#include "engine/core/Node.h"
#include "engine/core/Stage.h"

namespace engine {

Touches& Touches::get() {
    static Touches one;
    return one;
}

void Touches::press(int finger, Point at) {
    const Size size = Stage::get().size();
    if (Rect{0, 0, size.width, size.height}.contains(at)) gathered.push_back({Event::pressed, finger, at});
}
void Touches::drag(int finger, Point at) {
    gathered.push_back({Event::dragged, finger, at});
}
void Touches::release(int finger, Point at) {
    gathered.push_back({Event::released, finger, at});
}
void Touches::key(Key key, bool down) {
    gathered.push_back({Event::keyed, 0, {}, key, down});
}

bool Touches::Ear::operator==(const Ear& other) const {
    return listener == other.listener && finger == other.finger;
}

bool Touches::Ear::hears() const {
    const auto owner = node.lock();
    return owner && owner->running() && !listener->dropped;
}

/// Front to back. With a point: only those that are not cut off there.
void Touches::listeners(Node& node, const Point* at, std::vector<Ear>& found) {
    if (!node.visible()) return;
    const auto& children = node.children();
    const auto own = std::find_if(children.begin(), children.end(), [](const auto& c) { return c->z() >= 0; });
    const bool open = !at || !node.cutsOff(*at);
    const auto walk = [&](auto first, auto last) {
        while (open && last != first) listeners(**--last, at, found);
    };
    walk(own, children.end());
    const auto& ears = node.touchListeners();
    for (auto l = ears.rbegin(); l != ears.rend(); ++l) found.push_back({node.weak_from_this(), *l});
    walk(children.begin(), own);
}

void Touches::begin(Node& scene, const Touch& touch) {
    fingers.push_back(touch);
    std::vector<Ear> asked;
    listeners(scene, &touch.at, asked);
    std::shared_ptr<Node> taker;
    const unsigned before = cancellations;
    for (auto& ear : asked) {
        if (!ear.hears() || !ear.listener->began) continue;
        const auto node = ear.node.lock();
        if (taker && !(ear.listener->follows && taker->standsOn(node.get()))) continue;
        if (!ear.listener->began(touch)) continue;
        if (cancellations != before) return;
        ear.finger = touch.finger;
        taken.push_back(ear);
        if (!taker && !ear.listener->letsThrough) taker = node;
    }
}

void Touches::end(const Touch& touch, Call how) {
    if (how == &TouchListener::ended) tapped = {touch.at, Stage::get().time()};
    std::erase_if(fingers, [&](const Touch& f) { return f.finger == touch.finger; });
    tellLast(touch, how, nullptr);
}

/// Those who took the finger hear no more of it after this; all but one.
void Touches::tellLast(const Touch touch, Call last, const Node* but) {
    const auto mine = std::stable_partition(taken.begin(), taken.end(), [&](const Ear& ear) {
        return ear.finger != touch.finger || (but && ear.node.lock().get() == but);
    });
    const std::vector<Ear> told(mine, taken.end());
    taken.erase(mine, taken.end());
    for (const auto& ear : told) {
        if (const auto& call = (*ear.listener).*last; call && ear.hears()) call(touch);
    }
}

/// All fingers are where they are now before anyone hears of the first.
void Touches::tellMoves() {
    const auto now = fingers;
    for (const auto& touch : now) {
        if (touch.at == touch.before) continue;
        const auto ears = taken;
        for (const auto& ear : ears) {
            if (ear.finger != touch.finger || !ear.listener->moved || !ear.hears()) continue;
            // One who heard of it before may have claimed the finger.
            if (std::find(taken.begin(), taken.end(), ear) != taken.end()) ear.listener->moved(touch);
        }
    }
    for (auto& f : fingers) f.before = f.at;
}

void Touches::tellKey(Node& scene, const Event& event) {
    std::vector<Ear> asked;
    listeners(scene, nullptr, asked);
    for (const auto& ear : asked) {
        if (ear.listener->key && ear.hears()) ear.listener->key(event.key, event.down);
    }
}

void Touches::tell(Node* scene, bool deaf) {
    const auto events = std::exchange(gathered, {});
    if (!scene || deaf) return;
    const auto alive = scene->shared_from_this();
    const unsigned before = cancellations; // once the scene has changed, the rest was not meant for it
    for (const auto& event : events) {
        const auto finger =
            std::find_if(fingers.begin(), fingers.end(), [&](const Touch& f) { return f.finger == event.finger; });
        const bool known = finger != fingers.end();
        if (event.kind == Event::dragged) {
            if (known) finger->at = event.at;
            continue;
        }
        const Touch touch{event.finger, event.at, event.at, known ? finger->start : event.at};
        if (event.kind == Event::released && known) finger->at = event.at;
        tellMoves();
        if (cancellations != before) return;
        switch (event.kind) {
            case Event::pressed:
                if (known) end(touch, &TouchListener::cancelled); // its release was lost
                begin(*scene, touch);
                break;
            case Event::released:
                if (known) end(touch, &TouchListener::ended);
                break;
            default:
                tellKey(*scene, event);
        }
        if (cancellations != before) return;
    }
    tellMoves();
}

void Touches::tap(Point at) {
    static int taps = 0; // numbers that no finger has, so that taps may lie within one another
    Node* scene = Stage::get().scene();
    if (!scene || Stage::get().changing()) return;
    const Touch touch{--taps, at, at, at};
    const unsigned before = cancellations;
    begin(*scene, touch);
    if (cancellations == before) end(touch, &TouchListener::ended);
}

void Touches::claim(int finger, const Node& by) {
    const auto touch = std::find_if(fingers.begin(), fingers.end(), [&](const Touch& f) { return f.finger == finger; });
    if (touch == fingers.end()) return;
    tellLast(*touch, &TouchListener::cancelled, &by);
}

std::vector<NodePtr> Touches::takers(int finger) const {
    std::vector<NodePtr> nodes;
    for (const auto& ear : taken) {
        if (ear.finger == finger && ear.hears()) nodes.push_back(ear.node.lock());
    }
    return nodes;
}

void Touches::cancelAll() {
    cancellations++;
    gathered.clear();
    while (!fingers.empty()) {
        const Touch last = fingers.back();
        end(last, &TouchListener::cancelled);
    }
}

} // namespace engine
