// A magnet pulls every free card of its colour off the table, one after another.
#include "cards/model/Rules.h"

namespace rules {

void attractCards(CardTable& table, Card& magnet) {
    constexpr Seconds turn = 0.5f, interval = 0.6f, flight = 0.5f;
    std::vector<int> targets;
    eachFree(
        table, [&](const Card& c) { return c.ordinary() && c.t / 2 == magnet.num - 1; },
        [&](Card& c) {
            c.phase = Phase::chosen;
            targets.push_back(c.id);
        });
    table.leave(magnet, Phase::gone);
    if (!targets.empty())
        table.tell({.what = What::pulls,
                    .card = magnet.id,
                    .number = int(targets.size()),
                    .seconds = turn,
                    .sound = "quillmoor_hea_firecrackers"});

    Seconds begins = 0;
    for (const int id : targets) {
        table.after(begins, [id, to = magnet.id](CardTable& t) {
            t.tell({.what = What::faces, .card = id, .other = to, .seconds = turn});
        });
        table.after(begins + turn, [id, to = magnet.id](CardTable& t) {
            t.leave(t.card(id), Phase::gone);
            t.tell({.what = What::pulled, .card = id, .other = to, .seconds = flight, .sound = "quillmoor_dem_ring"});
        });
        table.after(begins + turn + flight, [id, to = magnet.id](CardTable& t) {
            t.tell({.what = What::clicks, .card = id, .other = to, .sound = "quillmoor_sof_incremental"});
            t.markStreak(t.card(id));
        });
        begins += interval;
    }
    table.after(targets.empty() ? 0 : begins - interval + turn + flight,
                [id = magnet.id](CardTable& t) { t.tell({.what = What::effectEnds, .card = id}); });
}

} // namespace rules
