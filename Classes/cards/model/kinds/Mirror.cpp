// A mirror card can't be played: tapped, it takes the face of the waste card and loses its mirror.
#include "cards/model/Rules.h"

namespace rules {

void copyWasteFace(CardTable& table, Card& card) {
    if (table.wasteCards().empty()) return;
    const Card& top = table.card(table.wasteCards().back());
    if (!top.ordinary() || top.wildcard()) return;
    constexpr Seconds flight = 0.5f;
    table.tell({.what = What::mirror, .card = card.id, .seconds = flight});
    table.after(
        flight,
        [id = card.id, rank = top.num, suit = top.t](CardTable& t) {
            Card& mirrored = t.card(id);
            if (mirrored.mirrorState == 0) return; // a rock was quicker
            mirrored.num = rank;
            mirrored.t = suit;
            mirrored.mirrorState = 0;
            t.tell({.what = What::changes, .card = id, .sound = "quillmoor_wid_fat"});
        },
        CardTable::Taps::wait);
}

} // namespace rules
