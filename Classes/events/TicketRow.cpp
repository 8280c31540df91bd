#include "events/TicketRow.h"

#include <algorithm>

#include "Young/Effects.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Text.h"
#include "engine/ui/Widgets.h"
#include "made/names/events.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "player/Rewards.h"
#include "shell/Find.h"
#include "shell/Texts.h"

using namespace engine;

bool TicketRow::init(const Feature& itsEvent, int collected) {
    constexpr Seconds arrives = 0.78333336f, runs = 1;
    event = &itsEvent;
    const std::string file = PartName(res::ticket_row);
    const auto drawn = layout::load(file);
    add(drawn);
    nodeRunActual(drawn, file, 0, 275, false);
    root = find(drawn, res::content);
    find<Sprite>(root, res::picture)->setPicture(event->picture());
    if (event->name) setTextFloor(find<Text>(root, res::label), event->name);
    const float now = float(event->tickets.count()), before = now - float(collected);
    show(before);
    if (collected > 0)
        run(sequence({wait(arrives), follow(runs, before, now, [this](float tickets) { show(tickets); })}));
    return true;
}

void TicketRow::show(float tickets) {
    const int whole = int(tickets);
    const auto [plays, left, price] = event->tickets.worth(whole);
    const float part = std::min((float(left) + tickets - float(whole)) / float(price), 1.f);
    const auto bar = find<LoadingBar>(root, res::bar);
    bar->setPercent(100 * part);
    find(bar, res::marker)->setPosition(bar->size().width * part, bar->size().height / 2);
    setTextFloor(find<Text>(root, res::tally), outOf(left, price));
    setWaiting(find(root, res::icon_badge), plays);
}
