// Most cards are dealt without a rank: they get one when they turn up.
#include "cards/model/Difficulty.h"
#include "cards/model/Rules.h"

namespace rules {

void turnUp(CardTable& table, Card& card) {
    if (card.ordinary() && card.num == openRank) {
        const int rank = nextStockNumber(table, true);
        card.setFace(rank, table.luck.below(4));
    }
    table.tell({.what = What::turnsUp, .card = card.id});
}

void faceFromStart(CardTable& table, Card& card) {
    if (card.ordinary() && card.num == openRank) card.setFace(table.luck.below(13), table.luck.below(4));
    table.tell({.what = What::turnsUp, .card = card.id});
}

void refuse(CardTable& table, Card& card) {
    table.tell({.what = What::refuses, .card = card.id, .sound = "quillmoor_bel_when"});
}

} // namespace rules
