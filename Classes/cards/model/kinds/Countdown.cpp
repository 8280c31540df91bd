// A countdown card counts the cards played while it is free. At 0 it strikes, and takes up to four others with it.
#include "cards/model/Rules.h"

namespace rules {

namespace {

void strike(CardTable& table, Card& card) {
    constexpr Seconds interval = 35 / 60.f, falls = 1.5f;
    table.leave(card, Phase::gone);
    const auto targets = chooseTargets(table);
    table.tell({.what = What::strikes, .card = card.id, .number = int(targets.size())});
    Seconds begins = 0;
    for (const int id : targets) {
        begins += interval;
        table.after(begins, [id](CardTable& t) { t.tell({.what = What::struck, .card = id, .seconds = falls}); });
        table.after(
            begins + falls, [id](CardTable& t) { t.leave(t.card(id), Phase::gone); }, CardTable::Taps::wait);
    }
    table.hold(falls);
}

} // namespace

void tickCountdowns(CardTable& table) {
    eachFree(
        table, [](const Card& c) { return c.t == kind::countdown && c.sn > 0; },
        [&](Card& c) {
            c.sn--;
            table.tell({.what = What::counts,
                        .card = c.id,
                        .number = c.sn,
                        .sound = c.sn ? "quillmoor_pre_poi" : "quillmoor_cry_pronounce"});
            if (c.sn == 0) strike(table, c);
        });
}

} // namespace rules
