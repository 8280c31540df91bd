// Moves the parts of a layout at 60 frames a second. One timeline runs on any node of the shape it was drawn for:
// tracks find their nodes by name path below it and skip what isn't there. At rest it costs nothing.
#pragma once

#include <string>
#include <string_view>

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
    void hold(int frame);
    /// The clip of this name, as the layout file names it; false, and a line in the log, where there is none.
    bool play(std::string_view clip, bool loop = false);
    float frame() const { return now; }
    bool playing() const { return moves; }
    void setSpeed(float factor) { speed = factor; }
    int length() const;

    void start(Node&) override;
    void at(Node&, Seconds) override {}
    bool step(Node&, Seconds) override;
    void stopped() override;
    bool resting() const override { return !moves; }

private:
    void apply();
    std::shared_ptr<const Tracks> tracks;
    std::vector<std::weak_ptr<Node>> nodes; // one a track, looked up when the timeline starts on a node
    std::weak_ptr<Node> root;
    int first = 0, last = 0;
    float now = 0, speed = 1;
    bool loops = false, moves = false;
};
using TimelinePtr = std::shared_ptr<Timeline>;

} // namespace engine
