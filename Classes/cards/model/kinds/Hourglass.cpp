// A card under an hourglass can't be played before enough others were.
#include "cards/model/Rules.h"

namespace rules {

void turnHourglasses(CardTable& table) {
    eachFree(
        table, [](const Card& c) { return c.s > 0; },
        [&](Card& c) {
            c.s--;
            table.tell({.what = What::hourglass,
                        .card = c.id,
                        .number = c.s,
                        .sound = c.s ? "quillmoor_com_painter" : "quillmoor_exi_gc"});
        });
}

} // namespace rules
