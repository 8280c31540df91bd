// A woodpecker leaves its card when that is played, and pecks the first plain card off the table.
#include "cards/model/Rules.h"

namespace rules {

void sendWoodpecker(CardTable& table, Card& card) {
    if (card.w < 1) return;
    card.w = 0;
    for (const int id : table.tableCards()) {
        Card& target = table.card(id);
        if (!table.free(target) || !plain(target)) continue;
        constexpr Seconds flightAndPecks = 2;
        target.phase = Phase::chosen;
        table.tell({.what = What::woodpecker,
                    .card = card.id,
                    .other = id,
                    .seconds = flightAndPecks,
                    .sound = "quillmoor_thr_enumerators"});
        return table.after(flightAndPecks, [id](CardTable& t) { fall(t, t.card(id)); });
    }
}

} // namespace rules
