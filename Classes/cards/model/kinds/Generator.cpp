// A generator counts the player's moves. When it runs out it spoils the next stock card, and begins again.
#include "cards/model/Rules.h"

namespace rules {

void removeGenerator(CardTable& table, Card& card) {
    card.h = 0;
    table.tell({.what = What::generatorEnds, .card = card.id});
}

void tickGenerators(CardTable& table) {
    eachFree(
        table, [](const Card& c) { return c.h > 0; },
        [&](Card& c) {
            c.h--;
            table.tell({.what = What::generator, .card = c.id, .number = c.h, .sound = "quillmoor_int_bake"});
            if (c.h > 0) return;
            c.h = c.generatorPeriod;
            constexpr Seconds flight = 0.5f;
            table.tell({.what = What::fires, .card = c.id, .seconds = flight, .sound = "quillmoor_sep_adverb"});
            table.after(flight, [](CardTable& t) { t.spoilStockCard(); });
        });
}

} // namespace rules
