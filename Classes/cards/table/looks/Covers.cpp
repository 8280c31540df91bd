// What has to come off a card before it can be played: wheat, leaves, flowers, an hourglass.
#include "Young/Sound.h"
#include "cards/table/CardTableLayer.h"
#include "made/names/cards.h"
#include "made/names/parts.h"
#include "made/names/shell.h"

using namespace engine;

namespace {

constexpr int layers = 4;

void showLeaves(Figure& leaves, const Card& card) {
    const auto body = find(leaves.drawn(), res::body);
    for (int i = 0; i < layers; i++) find(body, series(res::part, i))->setVisible(i < card.cl);
}

void dropLeaf(LayerCardTable& table, const Happening& h) {
    constexpr Seconds thrown = 0.3f; // until the card arrives that hits it
    NodeCard& card = table.card(h.card);
    card.after(thrown, [] { playSoundHelp("quillmoor_sha_topological"); });
    const auto leaf = table.playLayoutEffect(res::leaf_falls, card.position(), effectZ);
    leaf->setRotation(card.rotation());
    const auto body = find(leaf, res::body);
    for (int i = 0; i < layers; i++) find(body, series(res::part, i))->setVisible(i == h.number);
}

void turnHourglass(LayerCardTable& table, const Happening& h) {
    table.card(h.card).gesture(res::hourglass, "turns");
}

} // namespace

const CardLook looks::covers{
    .overlays =
        {
            {res::wheat, [](const Card& c) { return c.l == 1; }, nullptr, Overlay::onFace, true},
            {res::flowers, [](const Card& c) { return c.fl > 0; }},
            {res::leaves, [](const Card& c) { return c.cl > 0; }, showLeaves, Overlay::onFace, true},
            {res::hourglass, [](const Card& c) { return c.s > 0; },
             [](Figure& hourglass, const Card& c) { showCount(hourglass, c.s); }, Overlay::onCard, true},
        },
    .events = {{What::leaf, dropLeaf}, {What::hourglass, turnHourglass}},
};
