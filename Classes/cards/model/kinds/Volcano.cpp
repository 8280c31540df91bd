// A volcano throws burning rocks: each card that is hit goes to the waste as if the player had played it.
#include "cards/model/Rules.h"

namespace rules {

void eruptVolcano(CardTable& table, Card& card) {
    constexpr Seconds rise = 0.5f, interval = 35 / 60.f, fall = 1, burning = 0.5f;
    table.leave(card, Phase::gone);
    const auto targets = chooseTargets(table);
    table.tell({.what = What::erupts,
                .card = card.id,
                .number = int(targets.size()),
                .seconds = rise,
                .sound = "card_volcano_appear"});
    Seconds begins = 0;
    for (const int id : targets) {
        begins += interval;
        table.after(begins, [id](CardTable& t) { t.tell({.what = What::rock, .card = id, .seconds = fall}); });
        table.after(begins + fall, [id](CardTable& t) {
            t.tell({.what = What::rockHits, .card = id, .seconds = burning, .sound = "card_volcano_explode"});
        });
        table.after(begins + fall + burning, [id](CardTable& t) { t.playTableCardToWaste(t.card(id)); });
    }
    table.after(targets.empty() ? rise : begins + fall + burning,
                [id = card.id](CardTable& t) { t.tell({.what = What::effectEnds, .card = id}); });
}

} // namespace rules
