// A bottle shows a suit. Every card of it that is played pours some in; the third pour bursts the bottle, and up to
// three cards leave the table with it.
#include <algorithm>

#include "cards/model/Rules.h"

namespace rules {

namespace {

constexpr int full = 3;

void burst(CardTable& table, const Card& bottle) {
    constexpr Seconds flight = 2.5166667f;
    std::vector<int> targets;
    eachFree(
        table, [](const Card& c) { return c.ordinary() && c.num != openRank; },
        [&](const Card& c) { targets.push_back(c.id); });
    table.luck.shuffle(targets);
    if (targets.size() > 3) targets.resize(3);
    const char* sound = "quillmoor_wai_datagram";
    for (const int id : targets) {
        table.card(id).phase = Phase::chosen;
        table.tell({.what = What::splash,
                    .card = id,
                    .other = bottle.id,
                    .seconds = flight,
                    .sound = std::exchange(sound, nullptr)});
        table.after(
            flight, [id](CardTable& t) { fall(t, t.card(id)); }, CardTable::Taps::wait);
    }
}

void fill(CardTable& table, Card& bottle) {
    if (bottle.phase != Phase::table) return;
    bottle.fill++;
    table.tell({.what = What::fills, .card = bottle.id, .number = bottle.fill});
    if (bottle.fill < full) {
        table.after(0.36666667f, [id = bottle.id](CardTable& t) {
            t.card(id).bottleSuit = t.luck.below(3);
            t.tell({.what = What::changes, .card = id});
        });
        return;
    }
    bottle.phase = Phase::chosen;
    table.after(0.8f, [id = bottle.id](CardTable& t) { burst(t, t.card(id)); });
    table.after(1.5f, [id = bottle.id](CardTable& t) { t.leave(t.card(id), Phase::gone); });
    table.hold(2.3166666f);
}

bool liesUnder(const CardTable& table, const Card& card, const Card& other) {
    return std::any_of(card.o.begin(), card.o.end(), [&](int id) {
        return id == other.id || (table.card(id).lies() && liesUnder(table, table.card(id), other));
    });
}

// So few cards can still be played while the bottle stands there that it takes them all: it must not stay for ever.
bool takesAnySuit(const CardTable& table, const Card& bottle, const Card& played) {
    int left = 0;
    for (const int id : table.tableCards()) {
        const Card& card = table.card(id);
        left += plain(card) && id != played.id && !liesUnder(table, card, bottle);
    }
    return left < full - bottle.fill;
}

} // namespace

void pourIntoBottle(CardTable& table, Card& played) {
    for (const int id : table.tableCards()) {
        const Card& bottle = table.card(id);
        if (bottle.t != kind::bottle || !table.free(bottle)) continue;
        if (played.t != bottle.bottleSuit && !takesAnySuit(table, bottle, played)) return;
        constexpr Seconds flight = 0.8f;
        table.tell(
            {.what = What::pours, .card = played.id, .other = id, .seconds = flight, .sound = "quillmoor_fun_boss"});
        return table.after(flight, [id](CardTable& t) { fill(t, t.card(id)); });
    }
}

} // namespace rules
