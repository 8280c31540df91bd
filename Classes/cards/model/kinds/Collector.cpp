// A collector counts the cards of its colour that fly through it on their way to the waste, and leaves at 0.
#include "cards/model/Rules.h"

namespace rules {

int collectTarget(CardTable& table, const Card& played) {
    if (!played.ordinary()) return noCard;
    const int sought = played.t < 2 ? kind::redCollector : kind::blackCollector;
    for (const int id : table.tableCards()) {
        Card& collector = table.card(id);
        if (collector.t != sought || collector.tu < 1 || !table.free(collector)) continue;
        collector.tu--;
        table.tell({.what = What::collects, .card = id, .number = collector.tu, .sound = "quillmoor_cil_load"});
        if (collector.tu == 0) {
            constexpr Seconds fade = 1.3166667f;
            table.leave(collector, Phase::gone);
            table.hold(fade);
        }
        return id;
    }
    return noCard;
}

} // namespace rules
