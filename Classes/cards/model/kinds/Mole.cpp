// A mole stays until a mole catcher is tapped while it is free. Both jump off the table.
#include "cards/model/Rules.h"

namespace rules {

void sendCatcherToMole(CardTable& table, Card& catcher) {
    for (const int id : table.tableCards()) {
        Card& mole = table.card(id);
        if (mole.t != kind::mole || !table.free(mole)) continue;
        constexpr Seconds flight = 0.5f, back = 0.5f, jump = 1.2f;
        mole.phase = Phase::chosen;
        table.leave(catcher, Phase::gone);
        table.tell({.what = What::catcher,
                    .card = catcher.id,
                    .other = id,
                    .seconds = flight,
                    .sound = "quillmoor_sea_asynchronous"});
        table.after(flight, [id](CardTable& t) {
            t.leave(t.card(id), Phase::gone);
            t.tell({.what = What::moleCaught, .card = id, .seconds = jump, .sound = "quillmoor_blo_cookie"});
            t.hold(jump);
        });
        return table.hold(flight + back, CardTable::Taps::wait);
    }
    refuse(table, catcher);
}

} // namespace rules
