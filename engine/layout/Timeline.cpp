/*
 * Moves the nodes of a tree along the keys of a layout's tracks. start() looks the nodes up by
 * name, begin() chooses the range of frames, and step() moves `now` on and calls show(), which
 * works out each track's value and writes it to its node. `shown` holds the last value of each
 * track, so that a step writes only what has changed. The tracks are shared and constant, while
 * the position in time belongs to each Timeline.
 */
#include "engine/layout/Timeline.h"

#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Packed.h"

namespace engine {

namespace {

constexpr float framesASecond = 60;

using Value = Tracks::Value;

// Finds the first key after `frame` and mixes it with the one before. With keys 0 at frame 10 and
// 100 at frame 20, frame 15 gives 50 at an even pace. Before the first key and after the last,
// their values hold.
Value valueAt(const Tracks::Key* keys, size_t count, float frame) {
    size_t next = 0;
    while (next < count && keys[next].frame <= frame) next++;
    if (next == 0) return keys[0].value;
    const auto& before = keys[next - 1];
    // The easing belongs to the key being reached: before a jump the old value holds until that
    // key's frame.
    if (next == count || keys[next].ease == Tracks::jump) return before.value;
    const auto& after = keys[next];
    if (before.value == after.value) return before.value;
    // The search leaves before.frame <= frame < after.frame, so the divisor is above 0 even where
    // keys share a frame.
    float part = (frame - before.frame) / (after.frame - before.frame);
    if (after.ease != Tracks::even) part = eased(Ease(after.ease), part);
    Value mixed = before.value;
    for (size_t i = 0; i < mixed.size(); i++) mixed[i] += (after.value[i] - before.value[i]) * part;
    return mixed;
}

void set(Node& node, Tracks::Property property, const Value& v, const Tracks& tracks) {
    using enum Tracks::Property;
    const auto part = [](float f) { return uint8_t(std::clamp(f, 0.f, 255.f)); };
    switch (property) {
        case at:
            return node.setPosition(v[0], v[1]);
        case scale:
            return node.setScale(v[0], v[1]);
        case turn:
            return node.setRotation(v[0]);
        case skew:
            return node.setSkew(v[0], v[1]);
        case opacity:
            return node.setOpacity(int(std::lround(v[0])));
        case colour:
            return node.setColour({part(v[0]), part(v[1]), part(v[2])});
        case visible:
            return node.setVisible(v[0] != 0);
        case picture:
            // Nodes that are not sprites ignore a picture track.
            if (const auto sprite = dynamic_cast<Sprite*>(&node)) sprite->setPicture(tracks.pictures[size_t(v[0])]);
    }
}

} // namespace

Timeline::Timeline(std::shared_ptr<const Tracks> t) : Action(endless), tracks(std::move(t)) {
    rests = true;
}

int Timeline::length() const {
    return tracks->length;
}

void Timeline::start(Node& node) {
    root = node.weak_from_this();
    nodes.clear();
    for (const auto& moved : tracks->nodes) {
        const Node* found = &node;
        NodePtr child;
        for (const auto& name : moved.path) {
            child = found->child(name);
            if (!child) break;
            found = child.get();
        }
        // A node that was not found is added as well, so that nodes[n] keeps belonging to
        // tracks->nodes[n].
        nodes.push_back(child);
    }
    shown.assign(tracks->tracks.size(), {});
    // play() may have come before the timeline was run on a node; its frame is shown now.
    if (begun) show(Sets::all);
}

void Timeline::stopped() {
    root.reset();
    nodes.clear();
    rests = true;
}

void Timeline::play(int from, int to, bool loop) {
    begin(from, to, loop, Sets::all);
}

void Timeline::begin(int from, int to, bool loop, Sets sets) {
    first = from;
    last = to;
    now = float(from);
    passed = 0;
    turns = 0;
    loops = loop;
    begun = true;
    // A clip of a single frame is shown once and rests at once.
    rests = from == to;
    show(sets);
    if (const auto node = root.lock(); node && !rests) node->wake();
}

bool Timeline::play(std::string_view clip, bool loop) {
    return begin(clip, loop, Sets::all);
}

bool Timeline::goOn(std::string_view clip) {
    // Notes the values of the clip's first frame without setting them. The nodes stay as they are
    // until a track's value differs from that.
    return begin(clip, false, Sets::nothing);
}

bool Timeline::begin(std::string_view clip, bool loop, Sets sets) {
    const auto found = tracks->clips.find(clip);
    if (found == tracks->clips.end()) {
        log("layout %s has no clip '%s'", tracks->file.c_str(), std::string(clip).c_str());
        return false;
    }
    begin(found->second.first, found->second.second, loop, sets);
    return true;
}

bool Timeline::has(std::string_view clip) const {
    return tracks->clips.contains(clip);
}

Seconds Timeline::lasts(std::string_view clip) const {
    const auto found = tracks->clips.find(clip);
    // An unknown clip lasts 0; one from frame 0 to 35 lasts 35/60, about 0.58 seconds.
    return found == tracks->clips.end() ? 0 : float(found->second.second - found->second.first) / framesASecond;
}

bool Timeline::step(Node&, Seconds dt) {
    constexpr float hair = 0.01f; // 35 frames of 1/60 s end at frame 35, in spite of rounding
    const float length = float(std::abs(last - first));
    passed += dt * framesASecond * speed;
    if (passed >= length - hair) {
        if (loops) {
            // At least one, because a round may end a hair early: 59.995 of 60 frames would
            // otherwise count as 0.
            turns += std::max(1, int(passed / length));
            // Carries the rest into the next round: 60.5 of 60 leaves 0.5. At 59.995 the added
            // hair gives 0.005, and taking it off again falls below 0, so it becomes 0; without it
            // the same round would end twice.
            passed = std::max(0.f, std::fmod(passed + hair, length) - hair);
        } else {
            passed = length;
            rests = true;
        }
    }
    // A clip whose last frame is below its first runs backwards.
    now = float(first) + (last > first ? passed : -passed);
    show(Sets::changes);
    return true;
}

/// A value has changed when it differs from the last frame's, whether that was set or not.
void Timeline::show(Sets sets) {
    for (size_t n = 0; n < nodes.size(); n++) {
        const auto node = nodes[n].lock();
        // The nodes are held weakly, so one that has gone since start() is passed over.
        if (!node) continue;
        const auto& moved = tracks->nodes[n];
        for (size_t t = moved.first; t < moved.first + moved.count; t++) {
            const auto& track = tracks->tracks[t];
            const Value value = valueAt(&tracks->keys[track.first], track.count, now);
            if (sets == Sets::changes && value == shown[t]) continue;
            shown[t] = value;
            if (sets != Sets::nothing) set(*node, track.property, value, *tracks);
        }
    }
}

} // namespace engine
