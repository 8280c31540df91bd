// What a played card hands over: a bag of coins, and tokens of the events that run.
#include "cards/model/Rules.h"

namespace rules {

constexpr int coinsInBag = 100;

void payCoinBag(CardTable& table, Card& card) {
    if (card.g < 1) return;
    card.g = 0;
    table.outside().earn(coinsInBag);
    table.tell({.what = What::coinBag, .card = card.id, .number = coinsInBag});
}

void collectTokens(CardTable& table, Card& card) {
    if (!card.ordinary() || card.wildcard()) return;
    for (int event = 0; event < tokenKinds; event++) {
        const int tokens = std::exchange(card.tokens[event], 0);
        if (tokens < 1) continue;
        table.outside().collect(event, tokens);
        table.tell({.what = What::token, .card = card.id, .other = event, .number = tokens});
    }
}

} // namespace rules
