// A hand points at a card that somebody who hesitates could play.
#include "cards/table/CardTableLayer.h"
#include "guide/Guide.h"

using namespace engine;

namespace {

constexpr const char* handName = "hand";

void point(LayerCardTable& table, const Happening& h) {
    if (LayerGuide::instance && LayerGuide::instance->visible()) return; // it points with a hand of its own
    auto hand = table.child<Figure>(handName);
    if (!hand) {
        hand = create<Figure>("hon_rowset/hon_illinois/dq_doily_beenies.skel");
        hand->setScale(0.8f);
        hand->play("animation", true);
        table.add(hand, flyingZ - 1, handName);
    }
    hand->setPosition(table.card(h.card).position() + Point{0, 70});
    hand->stopActions();
    hand->setOpacity(0);
    hand->run(fadeIn(0.2f));
}

void takeAway(LayerCardTable& table, const Happening&) {
    if (const auto hand = table.child(handName)) hand->remove();
}

} // namespace

const CardLook looks::help{.events = {{What::hint, point}, {What::hintEnds, takeAway}}};
