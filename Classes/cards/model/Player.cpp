#include "cards/model/Player.h"

#include <algorithm>
#include <array>

#include "cards/model/Rules.h"

namespace {

using Ranks = std::array<int, 13>; // how many free cards there are of each

int longestRun(Ranks& ranks, int from) {
    int longest = 0;
    for (const int next : {(from + 1) % 13, (from + 12) % 13}) {
        if (ranks[size_t(next)] == 0) continue;
        ranks[size_t(next)]--;
        longest = std::max(longest, 1 + longestRun(ranks, next));
        ranks[size_t(next)]++;
    }
    return longest;
}

} // namespace

Outcome Player::playOut() {
    // Every move uses something up; the limit is for a rule that one day doesn't.
    for (int moves = 0; moves < 3000 && move(); moves++) {
    }
    return table.outcome();
}

bool Player::move() {
    constexpr CardTable::Seconds thinks = 1;
    table.advance(thinks);
    table.settle();
    if (table.outcome() != Outcome::playing) return false;
    const int card = choose();
    if (card == noCard) return false;
    table.tap(card);
    table.settle();
    return true;
}

int Player::choose() const {
    int best = noCard, most = 0;
    for (const int id : table.tableCards()) {
        const Card& card = table.card(id);
        if (!table.free(card)) continue;
        const int worth = value(card);
        if (worth <= most) continue;
        most = worth;
        best = id;
    }
    if (best == noCard && !table.stockCards().empty()) return table.stockCards().front();
    return best;
}

// 0 for a tap that would do nothing, or harm.
int Player::value(const Card& card) const {
    enum { lastResort = 1, uncover = 10, effect = 20, play = 100, urgent = 10000 };
    if (!table.canPlayToWaste(card)) return worthATap(card) ? effect : 0;
    if (card.b > 0 && card.b < 3) return urgent;
    if (rules::coverOn(card)) return uncover;
    if (!card.ordinary()) return lastResort; // a joker fits later, too

    Ranks ranks{};
    int freed = 0;
    for (const int id : table.tableCards()) {
        const Card& other = table.card(id);
        if (id == card.id) continue;
        const int lying = table.cardsOn(other);
        if (lying == 0 && other.ordinary() && other.num < 13 && !other.s && !other.fl) ranks[size_t(other.num)]++;
        if (lying == 1) freed += int(std::count(other.o.begin(), other.o.end(), card.id));
    }
    return play + 10 * (card.num < 13 ? longestRun(ranks, card.num) : 0) + 5 * freed;
}

// Cards that act when they are tapped.
bool Player::worthATap(const Card& card) const {
    const auto anyFree = [this](auto is) {
        for (const int id : table.tableCards())
            if (is(table.card(id)) && table.free(table.card(id))) return true;
        return false;
    };
    const auto& waste = table.wasteCards();
    switch (card.t) {
        case kind::volcano:
        case kind::gift:
            return true;
        case kind::windmill:
            return anyFree([](const Card& c) { return c.fl > 0; }) ||
                   !anyFree([](const Card& c) { return c.ordinary(); });
        case kind::moleCatcher:
            return anyFree([](const Card& c) { return c.t == kind::mole; });
        case kind::magnet:
            return anyFree([&](const Card& c) { return c.ordinary() && c.t / 2 == card.num - 1; }) ||
                   !anyFree([](const Card& c) { return c.ordinary(); });
        default:
            return card.mirrorState > 0 && !card.s && !waste.empty() && table.card(waste.back()).ordinary() &&
                   !table.card(waste.back()).wildcard();
    }
}
