// A feature's button on the home screen: how long its event still runs, and on a badge what the player's tickets pay
// for. It hides within a second of the event's end.
//
// It shows the feature's sign. A layout of its own is made of the piece `event_icon`, in
// resources/layouts/shared/events.layout.
#pragma once

#include "engine/layout/Timeline.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "shell/Feature.h"

class EventIcon : public engine::Node {
public:
    using Node::init;
    bool init(const Feature&, const HomeIcon&, engine::Node& home);
    void updateHealthily();

private:
    void hop();
    const Feature* feature = nullptr;
    const HomeIcon* icon = nullptr;
    std::shared_ptr<engine::Button> button;
    std::shared_ptr<engine::Text> countdown;
    engine::TimelinePtr swaying;
};
