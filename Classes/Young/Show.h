// A big moment takes its time, for those who want to look. A tap on the screen brings it to its end at once:
//
//     Show::begin(*this, 3.5f);
//
// Everything that would happen on this node and below it within that time then happens now, in the same order. Until
// then the tap reaches nothing else.
#pragma once

#include "engine/core/Node.h"

class Show : public engine::Node {
public:
    /// A tap in its first moment does nothing: it was meant for what stood there before.
    static void begin(engine::Node& on, engine::Seconds length);
    /// As a tap does.
    static void finish(engine::Node& on);
    /// It is over before its time; says whether a tap has hurried it.
    static bool end(engine::Node& on);
    static bool plays(const engine::Node& on);

    using Node::init;
    bool init(engine::Seconds length);

private:
    void finish();
    bool seen = false, hurried = false;
};

/// For a show that holds nothing up: calls after each tap, which does what it was meant for all the same. Until the
/// node stops listening.
void whenTapped(engine::Node&, std::function<void()>);
