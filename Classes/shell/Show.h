// A big moment takes its time, for those who want to look. A tap on the screen brings it to its end at once:
//
//     Show::begin(*this);
//     run(sequence({wait(3.5f), call([this] { Show::end(*this); })}));
//
// Everything that would happen on this node and below it until then happens now, in the same order; unless something
// opens that wants to be looked at. Until then the tap reaches nothing else. Popups have tell() for this (Popup.h).
#pragma once

#include "engine/core/Node.h"

class Show : public engine::Node {
public:
    /// The next one, where one plays already: a tap hurries one after the other. In its first moment a tap does
    /// nothing: it was meant for what stood there before.
    static std::shared_ptr<Show> begin(engine::Node& on);
    /// As a tap does.
    static void finish(engine::Node& on);
    /// Says whether a tap has hurried it.
    static bool end(engine::Node& on);
    static bool plays(const engine::Node& on);

    bool init() override;

private:
    void finish();
    bool seen = false, hurried = false;
};

/// For a show that holds nothing up: calls after each tap, which does what it was meant for all the same. Until the
/// node stops listening.
void whenTapped(engine::Node&, std::function<void()>);
