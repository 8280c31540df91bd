// The rank of a drifting card moves on with every move, round from the king to the ace.
#include "cards/model/Rules.h"

namespace rules {

int nextRank(const Card& c) {
    return c.var > 0 && c.num >= 0 && c.num < 13 ? (c.num + (c.var == 2 ? 12 : c.var)) % 13 : c.num;
}

void driftRanks(CardTable& table) {
    eachFree(
        table, [](const Card& c) { return c.ordinary() && c.var > 0 && c.num < 13; },
        [&](Card& c) {
            c.num = nextRank(c);
            table.tell({.what = What::drift, .card = c.id, .sound = "quillmoor_tra_jit"});
        });
}

} // namespace rules
