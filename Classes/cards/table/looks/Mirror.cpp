// A mirror hides its card until it has taken the face of the waste card.
#include "Young/Effects.h"
#include "cards/table/CardTableLayer.h"
#include "made/names/cards.h"

using namespace engine;

namespace {

// The waste card's image leaves it and flies into the mirror.
void reflect(LayerCardTable& table, const Happening& h) {
    const auto image = looks::cardFactory(table.rules().card(table.rules().wasteCards().back()));
    const NodeCard& mirror = table.card(h.card);
    image->show(ShowFront);
    image->setOpacity(170);
    image->setPosition(table.wastePosition());
    addGladEffect(*image, "cold/buy_equal.plist", {}, {0.5f, 0.5f}, 1)->setZ(-1);
    table.add(image, effectZ);
    image->run(sequence({together({ease(Ease::sineInOut, moveTo(h.seconds, table.home(table.rules().card(h.card)))),
                                   rotateTo(h.seconds, mirror.rotation())}),
                         fadeOut(0.25f), removeSelf()}));
}

} // namespace

const CardLook looks::mirror{
    .overlays = {{res::mirror, [](const Card& c) { return c.mirrorState > 0; }}},
    .events = {{What::mirror, reflect}},
};
