// Leaves lie on a card in layers; each costs a waste card.
#include "cards/model/Rules.h"

namespace rules {

void peelLeaf(CardTable& table, Card& card) {
    card.cl--;
    table.tell({.what = What::leaf, .card = card.id, .number = card.cl});
}

} // namespace rules
