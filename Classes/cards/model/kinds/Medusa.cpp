// A medusa counts the cards played while it is free, and then turns its card to stone. Two waste cards break that.
#include "cards/model/Rules.h"

namespace rules {

void hitStone(CardTable& table, Card& card) {
    card.medusaState--;
    table.tell({.what = What::stone,
                .card = card.id,
                .number = card.medusaState,
                .sound = card.medusaState ? "quillmoor_lea_message" : "quillmoor_fif_generic"});
}

void tickMedusas(CardTable& table) {
    eachFree(
        table, [](const Card& c) { return c.ordinary() && c.st > 0; },
        [&](Card& c) {
            c.st--;
            if (c.st > 0)
                return table.tell({.what = What::medusa, .card = c.id, .number = c.st, .sound = "quillmoor_bri_magic"});
            c.medusaState = 2;
            table.tell({.what = What::stone, .card = c.id, .number = 2, .sound = "quillmoor_gac_blouse"});
            table.meanwhile(1.1f, [id = c.id](CardTable& t) {
                if (t.card(id).lies()) t.teach(Lesson::stone, id);
            });
        });
}

} // namespace rules
