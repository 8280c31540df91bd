// A snow card counts the cards played, and then freezes up to two others. A waste card breaks the ice.
#include "cards/model/Rules.h"

namespace rules {

namespace {

constexpr Seconds snowballFlight = 1.8f;
constexpr int aimedAt = -1; // no ice yet, but no other snowball either

void throwSnowballs(CardTable& table, const Card& from) {
    std::vector<int> targets;
    eachFree(
        table, [](const Card& c) { return c.ordinary() && c.num != openRank && c.iceState == 0; },
        [&](const Card& c) { targets.push_back(c.id); });
    table.luck.shuffle(targets);
    if (targets.size() > 2) targets.resize(2);
    for (int i = 0; i < int(targets.size()); i++) {
        const int id = targets[size_t(i)];
        table.card(id).iceState = aimedAt;
        table.tell({.what = What::snowball, .card = from.id, .other = id, .number = i, .seconds = snowballFlight});
        table.after(
            snowballFlight,
            [id](CardTable& t) {
                if (t.card(id).iceState != aimedAt) return; // a rock was quicker
                t.card(id).iceState = 1;
                t.tell({.what = What::freezes, .card = id, .sound = "quillmoor_doo_start"});
            },
            CardTable::Taps::wait);
    }
}

} // namespace

void breakIce(CardTable& table, Card& card) {
    card.iceState = 0;
    table.tell({.what = What::iceBreaks, .card = card.id});
}

void letItSnow(CardTable& table) {
    for (const int id : table.tableCards()) {
        Card& card = table.card(id);
        if (card.sf < 1) continue;
        card.sf--;
        table.tell({.what = What::snow, .card = id, .number = card.sf, .sound = "quillmoor_des_holiday"});
        if (card.sf == 0) throwSnowballs(table, card);
    }
}

void shakeOffSnow(CardTable&, Card& card) {
    card.sf = 0;
}

} // namespace rules
