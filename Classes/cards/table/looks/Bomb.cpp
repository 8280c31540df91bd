// A bomb counts the moves on its card. Somebody defuses it, or it ends the level.
#include "cards/table/CardTableLayer.h"
#include "made/names/cards.h"

using namespace engine;

namespace {

void tick(LayerCardTable& table, const Happening& h) {
    constexpr int few = 3;
    table.card(h.card).gesture(res::bomb, "ticks", h.number <= few ? "hurries" : "idle");
}

void explode(LayerCardTable& table, const Happening& h) {
    table.playLayoutEffect(res::bomb_explodes, table.card(h.card).position(), effectZ);
    table.shake(h.seconds);
}

// The thrown card has put it out: both leave the game.
void takeAway(LayerCardTable& table, const Happening& h) {
    NodeCard& card = table.card(h.card);
    const Point at = card.position();
    table.playLayoutEffect("cards/fuse_out.csb", at, effectZ);
    card.gesture(res::bomb, "out", "out");
    card.setZ(flyingZ);
    card.run(sequence({together({jumpTo(h.seconds, table.wastePosition() - Point{0, 100}, 200),
                                 rotateBy(h.seconds, at.x > 0 ? -180.f : 180.f)}),
                       removeSelf()}));
}

} // namespace

const CardLook looks::bomb{
    .overlays = {{res::bomb, [](const Card& c) { return c.b > 0; },
                  [](Figure& bomb, const Card& c) { showCount(bomb, c.b, 2); }, Overlay::onFace, true}},
    .events = {{What::bomb, tick}, {What::explodes, explode}, {What::defused, takeAway}},
};
