// A medusa counts the cards played and turns her card to stone, which two thrown cards break.
#include "cards/table/LayerCardTable.h"
#include "made/Names.h"

using namespace engine;

namespace {

void stare(LayerCardTable& table, const Happening& h) {
    table.card(h.card).gesture(res::medusa, "stares");
}

void changeStone(LayerCardTable& table, const Happening& h) {
    constexpr int whole = 2;
    constexpr Seconds thrown = 0.3f; // until the card arrives that breaks it
    if (h.number == whole) return;
    table.card(h.card).gesture(res::stone, "cracks", "cracked");
    table.after(thrown, [&table, at = table.card(h.card).position()] {
        table.playLayoutEffect("cards/stone_breaks.csb", at, effectZ);
    });
}

} // namespace

const CardLook looks::medusa{
    .overlays = {{res::medusa, [](const Card& c) { return c.st > 0; },
                  [](Figure& medusa, const Card& c) { showCount(medusa, c.st); }},
                 {res::stone, [](const Card& c) { return c.medusaState > 0; }}},
    .events = {{What::medusa, stare}, {What::stone, changeStone}},
};
