#include "events/EventLayer.h"

#include "engine/core/Events.h"
#include "events/NodeCountIterationStick.h"
#include "made/names/events.h"
#include "made/names/shell.h"
#include "player/Rewards.h"

using namespace engine;

bool EventLayer::init(const Feature& itsEvent, int layout, const PopupStyle& style) {
    event = &itsEvent;
    if (!Popup::init(layout, style)) return false;
    if (event->name.text >= 0) title(event->name.text, event->name.table);
    onPress(res::close_button, [this] { leave(); });
    countDown(find(panel, res::countdown), [&itsEvent] { return itsEvent.left(); });
    if (event->tickets.count) showTickets();
    return true;
}

void EventLayer::leave() {
    close([] { events::post("check_show_layer"); });
}

void EventLayer::showTickets() {
    setAmount(find(panel, res::held), event->tickets.count());
}
