// Wheat locks a card; a waste card cuts it.
#include "cards/model/Rules.h"

namespace rules {

void cutWheat(CardTable& table, Card& card) {
    card.l = 0;
    table.tell({.what = What::wheat, .card = card.id});
}

} // namespace rules
