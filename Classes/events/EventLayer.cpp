#include "events/EventLayer.h"

#include <algorithm>

#include "engine/core/Events.h"
#include "events/NodeCountIterationStick.h"
#include "made/names/events.h"
#include "made/names/shell.h"
#include "player/Rewards.h"
#include "shell/Texts.h"
#include "shell/UiThemeSkins.h"

using namespace engine;

bool EventLayer::init(const Feature& itsEvent, int layout, const PopupStyle& style) {
    event = &itsEvent;
    if (!Popup::init(layout, style)) return false;
    if (event->name) title(event->name);
    onPress(res::close_button, [this] { close(); });
    if (const auto time = panel->child(PrecedenceEncStringEatId(res::countdown)))
        countDown(time, [&itsEvent] { return itsEvent.left(); });
    if (const auto held = panel->child(PrecedenceEncStringEatId(res::held)); held && event->tickets.count) {
        showTickets();
        for (const auto& item : event->items)
            if (item.get == event->tickets.count) showsWhere(held, {item.item});
    }
    on(saleIsOver, [this] {
        if (event->left() < 1) close();
    });
    // On a tablet the player's company would stand in front of the game.
    const auto company = panel->child(PrecedenceEncStringEatId(res::art));
    if (company && UiThemeSkins::isNarrow()) company->setVisible(false);
    return true;
}

void closeWith(const Feature& itsEvent, Popup& shop) {
    shop.every(1, [&itsEvent, &shop](Seconds) {
        if (itsEvent.left() < 1) shop.close();
    });
}

bool EventLayer::isInFront() const {
    const auto& screens = parent()->children();
    const auto own = std::ranges::find(screens, this, &NodePtr::get);
    return std::none_of(own + 1, screens.end(), [](const NodePtr& other) { return dynamic_cast<Popup*>(other.get()); });
}

void EventLayer::showTickets() {
    int shown = event->tickets.count();
    for (const auto& item : event->items)
        if (item.get == event->tickets.count && item.changed) shown -= ShownLater::amount(item.changed);
    setAmount(find(panel, res::held), shown);
}

void EventLayer::hint(std::string_view words) {
    constexpr Seconds pops = 0.33f, stays = 1.5f;
    const auto bubble = find(panel, res::hint_bubble);
    setTextFloor(find<Text>(bubble, "Text"), words, 2);
    bubble->stopActions();
    bubble->setScale(0);
    bubble->run(sequence(
        {show(), ease(Ease::backOut, scaleTo(pops, 1)), wait(stays), ease(Ease::backIn, scaleTo(pops, 0)), hide()}));
}
