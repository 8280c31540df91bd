// A medusa counts the cards played and turns her card to stone, which two thrown cards break.
#include "cards/table/CardTableLayer.h"
#include "made/names/cards.h"

using namespace engine;

namespace {

void stare(LayerCardTable& table, const Happening& h) {
    table.card(h.card).gesture(res::medusa, "stares");
}

void changeStone(LayerCardTable& table, const Happening& h) {
    constexpr int whole = 2;
    constexpr Seconds thrown = 0.3f; // until the card arrives that breaks it
    if (h.number == whole) return;
    NodeCard& card = table.card(h.card);
    card.gesture(res::stone, "cracks", "cracked");
    card.after(thrown, [&table, &card] { table.playLayoutEffect("cards/stone_breaks.csb", card.position(), effectZ); });
}

} // namespace

const CardLook looks::medusa{
    .overlays = {{res::medusa, [](const Card& c) { return c.st > 0; },
                  [](Figure& medusa, const Card& c) { showCount(medusa, c.st); }, Overlay::onFace, true},
                 {res::stone, [](const Card& c) { return c.medusaState > 0; }, nullptr, Overlay::belowRank}},
    .events = {{What::medusa, stare}, {What::stone, changeStone}},
};
