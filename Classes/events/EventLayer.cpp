#include "events/EventLayer.h"

#include "engine/core/Events.h"
#include "made/names/events.h"
#include "made/names/shell.h"
#include "player/Rewards.h"

using namespace engine;

bool EventLayer::init(const Feature& itsEvent, int layout, const PopupStyle& style) {
    event = &itsEvent;
    if (!Popup::init(layout, style)) return false;
    if (event->name.text >= 0) title(event->name.text, event->name.table);
    onPress(res::close_button, [this] { leave(); });
    everySecond([this] { setTimeLeft(find(panel, res::countdown), std::max(event->left(), 0)); });
    if (event->tickets.count) showTickets();
    return true;
}

void EventLayer::leave() {
    close([] { events::post("check_show_layer"); });
}

void EventLayer::showTickets() {
    setAmount(find(panel, res::held), event->tickets.count());
}
