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

void countForPass(CardTable& table, Card& card) {
    if (!card.ordinary()) return;
    constexpr PassTask suits[] = {PassTask::firstSuit, PassTask::secondSuit, PassTask::thirdSuit, PassTask::fourthSuit};
    table.outside().count(suits[card.t], 1);
    table.outside().count(card.t < 2 ? PassTask::redCard : PassTask::blackCard, 1);
}

void collectTokens(CardTable& table, Card& card) {
    if (!card.ordinary() || card.wildcard()) return;
    for (int event = 0; event < tokenFeatures; event++) {
        const int tokens = std::exchange(card.tokens[size_t(event)], 0);
        if (tokens < 1) continue;
        table.outside().collect(FeatureId(event), tokens);
        table.tell({.what = What::token, .card = card.id, .other = event, .number = tokens});
    }
}

} // namespace rules
