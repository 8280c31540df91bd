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

void pour(CardTable& table, int from, int into) {
    constexpr Seconds flight = 0.8f;
    table.tell({.what = What::pours, .card = from, .other = into, .seconds = flight, .sound = "quillmoor_fun_boss"});
    table.after(flight, [into](CardTable& t) { fill(t, t.card(into)); });
}

int freeBottle(const CardTable& table) {
    for (const int id : table.tableCards())
        if (table.card(id).t == kind::bottle && table.free(table.card(id))) return id;
    return noCard;
}

/// No tap does anything with it now, whatever lies on the waste: others have to be played before.
bool waits(const CardTable& table, const Card& card) {
    constexpr int neverTapped[] = {kind::bottle, kind::mole, kind::countdown, kind::redCollector, kind::blackCollector};
    const bool takesFace = card.mirrorState > 0;
    return !table.free(card) || std::ranges::count(neverTapped, card.t) || (card.blocked() && !takesFace);
}

} // namespace

void pourIntoBottle(CardTable& table, Card& played) {
    const int id = freeBottle(table);
    if (id != noCard && played.t == table.card(id).bottleSuit) pour(table, played.id, id);
}

void fillLastBottle(CardTable& table) {
    const int id = freeBottle(table);
    const auto isLeft = [&](int other) { return waits(table, table.card(other)); };
    if (id != noCard && std::ranges::all_of(table.tableCards(), isLeft)) pour(table, id, id);
}

} // namespace rules
