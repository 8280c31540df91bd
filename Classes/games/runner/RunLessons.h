// Teaches the runner's three movements, one after the other, while the run goes on: a picture of the finger, and a mark
// for each time that it has worked. The first one comes as the first level begins, the others when the panda lands on a
// cloud.
#pragma once

#include "engine/layout/Timeline.h"
#include "games/runner/Runner.h"

class BreakRunGuide : public engine::Node {
public:
    /// What the player has still to learn, if anything, unless it stands there already.
    static void showNext(engine::Node& over);
    static void close(engine::Node& over);
    using Node::init;
    bool init(run::Lesson);

private:
    void updateHealthily();
    void close();
    run::Lesson lesson{};
    engine::NodePtr panel;
    engine::TimelinePtr timeline;
    bool closing = false;
};
