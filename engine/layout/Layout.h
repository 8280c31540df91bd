// Screens as they were drawn: trees of named nodes in files, with the timelines that move them.
#pragma once

#include <string_view>

#include "engine/core/Node.h"
#include "engine/layout/Timeline.h"

namespace engine::layout {

/// A new tree from a layout file; files are read once. Where a file is missing or damaged: an empty node named after
/// it, and a line in the log, so that a screen never lacks its root.
NodePtr load(std::string_view file);
bool exists(std::string_view file);
/// A new timeline of a layout file, to be run on a node: root->run(timeline). It has no frames where the file is
/// missing.
TimelinePtr timeline(std::string_view file);
/// Forgets the files read: after a change of what they hold, and in tests.
void forget();

} // namespace engine::layout

namespace engine {

/// A character or an effect that knows a few movements by name: a layout whose file gives clips.
class Figure : public Node {
public:
    using Node::init;
    bool init(std::string_view file);
    /// Replaces what it does now.
    void play(std::string_view clip, bool loop);
    /// Does this when the present clip has ended; a looping one ends with its round.
    void queue(std::string_view clip, bool loop);
    void setSpeed(float factor);
    bool playing() const;

private:
    TimelinePtr timeline;
    struct Next {
        std::string clip;
        bool loop;
    };
    std::vector<Next> waiting;
};

} // namespace engine
