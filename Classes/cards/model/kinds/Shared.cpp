// What several rules have in common.
#include <algorithm>

#include "cards/model/Rules.h"

namespace rules {

bool plain(const Card& c) {
    const auto counts = [&](const CardField& field) {
        return c.*field.value && field.value != &CardData::h && field.value != &CardData::mirrorState;
    };
    return c.ordinary() && !c.wildcard() && std::ranges::none_of(cardFields, counts);
}

std::vector<int> chooseTargets(CardTable& table) {
    constexpr size_t most = 4;
    std::vector<int> targets;
    for (const int lying : {0, 1})
        for (const int id : table.tableCards())
            if (targets.size() < most && table.cardsOn(table.card(id)) == lying) targets.push_back(id);
    for (const int id : targets) table.card(id).phase = Phase::chosen;
    return targets;
}

void fall(CardTable& table, Card& card) {
    constexpr Seconds time = 0.5f;
    table.leave(card, Phase::gone);
    table.tell({.what = What::falls, .card = card.id, .seconds = time});
    table.hold(time);
}

void becomeJoker(CardTable& table, Card& card) {
    payCoinBag(table, card);
    collectTokens(table, card);
    Card made;
    made.id = card.id;
    made.o = card.o;
    made.x = card.x;
    made.y = card.y;
    made.z = card.z;
    made.r = card.r;
    made.i = card.i;
    made.hasKey = card.hasKey;
    made.faceUp = true;
    made.t = kind::joker;
    made.phase = Phase::table;
    card = made;
    table.tell({.what = What::becomesJoker, .card = card.id, .sound = "quillmoor_gra_unhealthy"});
}

} // namespace rules
