// Moves the parts of a layout at 60 frames a second. One timeline runs on any node of the shape it was drawn for:
// tracks find their nodes by name path below it and skip what isn't there. At rest it costs nothing.
//
// A timeline sets a value when it begins to play, and whenever the value changes in its frames; between, a node stays
// where the game puts it. It ends with the other actions of its node (Node::stopActions): run it again then.
#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "engine/core/Node.h"

namespace engine {

struct Tracks; // the keys as they were read, shared by all timelines of a file

class Timeline : public Action {
public:
    explicit Timeline(std::shared_ptr<const Tracks>);

    /// From frame to frame, once or for ever. Replaces what played before at once; a finished one rests exactly on its
    /// last frame. From a higher to a lower frame it runs backwards.
    void play(int from, int to, bool loop = false);
    /// Shows one frame and stays there.
    void hold(int frame) { play(frame, frame); }
    /// The clip of this name, as the layout file names it; false, and a line in the log, where there is none.
    bool play(std::string_view clip, bool loop = false);
    /// The same, once, from what is seen now: what doesn't move in this clip stays where the last one has left it.
    bool goOn(std::string_view clip);
    bool has(std::string_view clip) const;
    /// How long the clip takes; 0 where there is none.
    Seconds lasts(std::string_view clip) const;
    float frame() const { return now; }
    bool playing() const { return !rests; }
    /// How often the present loop has come round.
    int rounds() const { return turns; }
    void setSpeed(float factor) { speed = factor; }
    int length() const;

    void start(Node&) override;
    void at(Node&, Seconds) override {}
    bool step(Node&, Seconds) override;
    void stopped() override;

private:
    enum class Sets { all, changes, nothing };
    void begin(int from, int to, bool loop, Sets);
    bool begin(std::string_view clip, bool loop, Sets);
    void show(Sets);
    std::shared_ptr<const Tracks> tracks;
    std::weak_ptr<Node> root;
    std::vector<std::weak_ptr<Node>> nodes;  // those that move, looked up when the timeline starts on a node
    std::vector<std::array<float, 3>> shown; // the last value of each track
    int first = 0, last = 0, turns = 0;
    float now = 0, passed = 0, speed = 1;
    bool loops = false, begun = false;
};
using TimelinePtr = std::shared_ptr<Timeline>;

} // namespace engine
