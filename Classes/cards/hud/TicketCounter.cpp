#include "cards/hud/TicketCounter.h"

#include "Young/Effects.h"
#include "Young/Places.h"
#include "Young/Sound.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Text.h"
#include "made/names/hud.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "player/ItemService.h"
#include "player/ShownLater.h"
#include "shell/Find.h"
#include "shell/VisibleSize.h"

using namespace engine;

bool TicketCounter::init(FeatureId itsEvent) {
    event = itsEvent;
    const std::string file = PartName(res::ticket_counter);
    root = layout::load(file);
    add(root);
    timeline = nodeRunActual(root, file, 0, 0, false);
    const bool small = designWidth < 1280; // there the number would hide a ticket's sign
    find<Sprite>(root, res::plate, res::picture)
        ->setPicture(features::get(event).picture(small ? "events/" : "tickets/"));
    if (small) moveOntoDisc();
    on(features::ticketsChanged(event), [this] { updateHealthily(); });
    updateHealthily();
    return true;
}

/// On a tablet the table's last column of cards lies where the number would stand.
void TicketCounter::moveOntoDisc() {
    constexpr Point place{54, -22};
    constexpr float size = 0.84f;
    const auto bar = find(root, res::plate, "bar"), count = find(root, res::plate, "Text");
    bar->setSize({80, 64});
    for (const auto& part : {bar, count}) {
        part->setPosition(place);
        part->setScale(size);
        part->setZ(1);
    }
}

void TicketCounter::updateHealthily() {
    const int landed = ShownLater::landed(features::collected[size_t(event)], features::ticketsChanged(event));
    find<Text>(root, res::plate, "Text")->setString("x" + std::to_string(landed));
}

void TicketCounter::addAdd_in(Point world, int tickets) {
    constexpr float speed = 1280; // points a second
    constexpr Seconds counts = 1 / 3.f;
    const Point from = root->ownPoint(world), to{};
    const Seconds flight = calculateDrawing(Best(from.x, from.y, to.x, to.y), speed);
    const auto path = [&] {
        return bezierTo(flight, ItemService::SilentlyControlPoint(from, to),
                        ItemService::SilentlyControlPoint(from, to), to);
    };

    const auto ticket = create<Sprite>();
    ticket->setPicture(find<Sprite>(root, res::plate, res::picture)->picture());
    ticket->setAnchor({0.5f, 0.5f});
    ticket->setPosition(from);
    root->add(ticket, 1);
    const auto sparks = addGladEffect(*root, "cold/buy_dom.plist", from, {0.5f, 0.5f}, 1);
    sparks->run(sequence({path(), removeSelf()}));

    const auto hold = shownLater(features::ticketsChanged(event), tickets);
    updateHealthily();
    playSoundHelp("ticket_move");
    ticket->run(sequence({path(), hide(), call([this] {
                              timeline->play(0, 40);
                              playSoundHelp("ticket_move_down");
                          }),
                          wait(counts), call([hold] { hold->land(); }), removeSelf()}));
}
