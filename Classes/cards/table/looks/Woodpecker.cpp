// A woodpecker sits on its card. When that is played, it pecks another one off the table.
#include "cards/table/CardTableLayer.h"
#include "engine/graphics/Sprite.h"
#include "made/names/cards.h"

using namespace engine;

namespace {

constexpr Seconds takesOff = 0.26666f, flight = 0.8f, pecks = 0.53333f;

void sendBird(LayerCardTable& table, Point from, Point to) {
    const float side = to.x < from.x ? 25.f : -25.f; // on which it lands, looking at its work
    const auto bird = create<Figure>(PartName(res::woodpecker));
    bird->setPosition(from);
    bird->setScale(side > 0 ? 1 : -1, 1);
    bird->play("flies", true);
    table.add(bird, effectZ);
    bird->run(sequence({wait(takesOff), moveTo(flight, to + Point{side, 20}), call([&table, to, bird = bird.get()] {
                            bird->play("pecks", false);
                            bird->queue("flies", true);
                            table.playLayoutEffect("cards/pecked.csb", to + Point{0, 17}, effectZ);
                        }),
                        wait(pecks), moveBy(flight, {-30 * side, 100}), removeSelf()}));
}

void peckOff(LayerCardTable& table, const Happening& h) {
    NodeCard& target = table.card(h.other);
    sendBird(table, table.card(h.card).position(), target.position());
    const auto hole = create<Sprite>("parentparents/not_calendrical.png");
    hole->setPosition(0, 17);
    hole->setVisible(false);
    target.add(hole);
    target.run(sequence({wait(takesOff + flight + pecks), call([hole = hole.get()] { hole->setVisible(true); }),
                         rotateBy(0.1f, 20), rotateBy(0.2f, -40), rotateBy(0.1f, 20)}));
}

} // namespace

const CardLook looks::woodpecker{
    .overlays = {{res::woodpecker, [](const Card& c) { return c.w > 0 && c.faceUp; }, nullptr, Overlay::onFace, true}},
    .events = {{What::woodpecker, peckOff}},
};
