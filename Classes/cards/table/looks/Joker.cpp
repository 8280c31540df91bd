// The joker fits everywhere. It lies on the table from the beginning, takes the place of another card, or jumps out of
// its button.
#include "cards/table/CardTableLayer.h"
#include "made/names/cards.h"

using namespace engine;

namespace {

using NodeCardJoker = CardOf<res::joker_card>;

void becomeJoker(LayerCardTable& table, const Happening& h) {
    table.renew(h.card).playAnimation(TurnFront);
}

void dropFromButton(LayerCardTable& table, const Happening& h) {
    NodeCard& card = table.card(h.card);
    card.setPosition(table.jokerFrom);
    card.setScale(1.2f);
    card.setZ(flyingZ);
    card.run(
        together({jumpTo(h.seconds, table.wastePosition(), 350), rotateBy(h.seconds, 1080), scaleTo(h.seconds, 1)}));
}

} // namespace

const CardLook looks::joker{
    .cards = {{kind::joker, makeCard<NodeCardJoker>}},
    .events = {{What::becomesJoker, becomeJoker}, {What::dropsJoker, dropFromButton}},
};
