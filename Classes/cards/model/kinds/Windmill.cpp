// A windmill blows the flowers off every free card, so that they can be played.
#include "cards/model/Rules.h"

namespace rules {

void blowWindmill(CardTable& table, Card& windmill) {
    constexpr Seconds spin = 2.6833334f;
    table.tell({.what = What::windmill, .card = windmill.id, .seconds = spin, .sound = "quillmoor_rel_pack"});
    eachFree(
        table, [](const Card& c) { return c.fl > 0; },
        [&](Card& c) {
            c.fl = 0;
            table.tell({.what = What::flowers, .card = c.id});
        });
    table.leave(windmill, Phase::gone);
    table.hold(spin);
}

} // namespace rules
