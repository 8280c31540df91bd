// Add-stock and dice cards are never tapped: as soon as they are free they fly to the middle and pay out stock cards.
#include <algorithm>

#include "cards/model/Rules.h"

namespace rules {

void payOutStockCards(CardTable& table, Card& card) {
    // Several that come free together go one after another.
    int turn = 1;
    for (int id = 0; id < int(table.cards().size()); id++) {
        const Card& other = table.card(id);
        if (other.phase == Phase::chosen && other.paysOut()) turn++;
    }
    card.phase = Phase::chosen;
    table.after(0.1f + 0.1f * float(turn), [id = card.id](CardTable& t) {
        constexpr Seconds rise = 0.5f, roll = 1.1f, interval = 0.3f, fade = 0.62f;
        Card& payer = t.card(id);
        t.leave(payer, Phase::gone);
        const Seconds begins = payer.t == kind::dice ? rise + roll : rise;
        t.tell(
            {.what = What::paysOut, .card = id, .number = payer.num, .seconds = begins, .sound = "quillmoor_act_plus"});
        for (int i = 0; i < payer.num; i++)
            t.after(begins + interval * float(i),
                    [id, left = payer.num - 1 - i](CardTable& u) { u.insertStockCard(id, left); });
        const Seconds paid = begins + interval * float(std::max(0, payer.num - 1));
        t.after(paid, [id](CardTable& u) { u.tell({.what = What::paidOut, .card = id, .seconds = fade}); });
        t.hold(paid + fade);
    });
}

} // namespace rules
