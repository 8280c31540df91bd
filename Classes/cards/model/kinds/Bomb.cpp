// A free bomb ticks with every move, and ends the level at 0. A waste card defuses it; both leave the game.
#include "cards/model/Rules.h"

namespace rules {

void defuseBomb(CardTable& table, Card& card) {
    card.phase = Phase::chosen;
    table.after(feedTime, [id = card.id](CardTable& t) {
        t.leave(t.card(id), Phase::gone);
        constexpr Seconds jump = 0.5f;
        t.tell({.what = What::defused, .card = id, .seconds = jump, .sound = "quillmoor_isl_code"});
        t.hold(jump);
    });
}

void tickBombs(CardTable& table) {
    eachFree(
        table, [](const Card& c) { return c.ordinary() && c.b > 0; },
        [&](Card& c) {
            c.b--;
            table.tell({.what = What::bomb, .card = c.id, .number = c.b, .sound = "quillmoor_wri_robust"});
            if (c.b > 0) return;
            table.tell({.what = What::explodes, .card = c.id, .seconds = 1, .sound = "quillmoor_ver_twelfth"});
            table.lose(1);
        });
}

} // namespace rules
