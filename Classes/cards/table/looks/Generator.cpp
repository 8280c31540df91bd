// An octopus on a card counts the moves, spoils the next stock card with its ink, and begins again.
#include "Young/Effects.h"
#include "cards/table/CardTableLayer.h"
#include "made/names/cards.h"

using namespace engine;

namespace {

void count(LayerCardTable& table, const Happening& h) {
    table.card(h.card).gesture(res::generator, "counts");
}

void fire(LayerCardTable& table, const Happening& h) {
    table.card(h.card).gesture(res::generator, "fires");
    const auto ink = create<Figure>(PartName(res::generator_shot));
    ink->play("flies", true);
    ink->setPosition(table.card(h.card).position() + Point{0, 20});
    ink->setScale(0.3f);
    table.add(ink, effectZ);
    ink->run(
        sequence({together({jumpTo(h.seconds, table.stockPosition(0), 60), scaleTo(h.seconds, 1)}), removeSelf()}));
}

void spoil(LayerCardTable& table, const Happening& h) {
    NodeCard& card = table.card(h.card);
    const Point at = card.position();
    card.stopActions(); // it may still be on its way back into the stock
    showOneShotLayout(card, "quillmoor_exam_subquery.csb", {}, 32, h.seconds);
    card.setZ(flyingZ);
    card.run(sequence({jumpTo(h.seconds, at - Point{0, 300}, 250), removeSelf()}));
    table.arrangeStock(1 / 3.f);
}

} // namespace

const CardLook looks::generator{
    .overlays = {{res::generator, [](const Card& c) { return c.h > 0; },
                  [](Figure& octopus, const Card& c) { showCount(octopus, c.h); }, Overlay::onFace, true}},
    .events = {{What::generator, count}, {What::fires, fire}, {What::spoils, spoil}},
};
