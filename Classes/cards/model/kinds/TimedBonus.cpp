// A card played while its bonus time runs turns another one into a joker.
#include "cards/model/Rules.h"

namespace rules {

void payTimedBonus(CardTable& table, Card& card) {
    if (card.ti < 1) return;
    card.ti = 0;
    std::vector<int> targets;
    eachFree(
        table,
        [](const Card& c) {
            return c.ordinary() && c.num != openRank && !c.ti && !c.s && !c.iceState && !c.l && !c.cl;
        },
        [&](const Card& c) { targets.push_back(c.id); });
    if (targets.empty()) return;
    const int id = targets[size_t(table.luck.below(int(targets.size())))];
    constexpr Seconds flight = 0.8f;
    table.card(id).phase = Phase::chosen;
    table.tell(
        {.what = What::bonusFlies, .card = card.id, .other = id, .seconds = flight, .sound = "quillmoor_rea_space"});
    table.after(
        flight, [id](CardTable& t) { becomeJoker(t, t.card(id)); }, CardTable::Taps::wait);
}

void passBonusTime(CardTable& table, Seconds time) {
    for (const int id : table.tableCards()) {
        Card& card = table.card(id);
        if (card.ti < 1 || !card.faceUp) continue;
        card.bonusTime += time;
        if (card.bonusTime < float(card.ti)) continue;
        card.ti = 0;
        table.tell({.what = What::bonusEnds, .card = id, .sound = "quillmoor_out_group"});
    }
}

} // namespace rules
