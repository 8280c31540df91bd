// The rank of a drifting card goes up or down with every move.
#include "cards/table/CardTableLayer.h"
#include "made/names/cards.h"
#include "made/names/parts.h"

using namespace engine;

namespace {

void rollOn(LayerCardTable& table, const Happening& h) {
    NodeCard& card = table.card(h.card);
    const auto rank = find(card.face, res::rank);
    rank->stopActions();
    rank->setScale(1.2f, 0.2f);
    rank->run(ease(Ease::backOut, scaleTo(0.35f, 1)));
    for (const int arrows : {res::red_drift, res::black_drift}) card.gesture(arrows, "steps");
}

void point(Figure& arrows, const Card& card) {
    constexpr int down = 2;
    find(arrows.drawn(), res::body)->setRotation(card.var == down ? 180 : 0);
}

} // namespace

const CardLook looks::drift{
    .overlays = {{res::red_drift, [](const Card& c) { return c.var > 0 && c.t < 2; }, point},
                 {res::black_drift, [](const Card& c) { return c.var > 0 && (c.t == 2 || c.t == 3); }, point}},
    .events = {{What::drift, rollOn}},
};
