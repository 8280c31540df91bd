#include "cards/model/AutoPlayer.h"

#include <algorithm>
#include <array>

#include "cards/model/Rules.h"

namespace {

// What a tap is worth: first what is urgent, then plays by what they lead to.
enum Worth { none, inNeed, joker, uncover, effect, play = 100, urgent = 10000 };

using Ranks = std::array<int, 13>; // how many free cards there are of each

// Nobody looks further ahead than `steps`.
int longestRun(Ranks& ranks, int from, int steps) {
    int longest = 0;
    if (steps == 0) return 0;
    for (const int next : {(from + 1) % 13, (from + 12) % 13}) {
        if (ranks[size_t(next)] == 0) continue;
        ranks[size_t(next)]--;
        longest = std::max(longest, 1 + longestRun(ranks, next, steps - 1));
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
    return most <= inNeed && !table.stockCards().empty() ? table.stockCards().front() : best;
}

// 0 for a tap that would do nothing.
int Player::value(const Card& card) const {
    if (!table.canPlayToWaste(card)) return effectOf(card);
    if (card.b > 0) return urgent;
    if (rules::coverOn(card)) return uncover;
    if (!card.ordinary()) return joker; // it fits later, too

    constexpr int foresight = 8;
    Ranks ranks{};
    for (const int id : table.tableCards()) {
        const Card& other = table.card(id);
        if (id == card.id) continue;
        const bool playable = table.free(other) && other.ordinary() && !other.blocked();
        if (playable && other.num >= 0 && other.num < 13) ranks[size_t(other.num)]++;
    }
    return play + 10 * (card.num < 13 ? longestRun(ranks, card.num, foresight) : 0) + 5 * frees(card);
}

// How many cards turn up when this one leaves.
int Player::frees(const Card& card) const {
    int count = 0;
    for (const int id : table.tableCards()) {
        const Card& other = table.card(id);
        if (std::find(other.o.begin(), other.o.end(), card.id) != other.o.end()) count += table.cardsOn(other) == 1;
    }
    return count;
}

// Cards that act when they are tapped.
int Player::effectOf(const Card& card) const {
    // A card that is in the way, or has nothing to wait for, is used all the same.
    const auto worthIt = [&](auto is) {
        bool anyCovered = false;
        for (const int id : table.tableCards()) {
            if (table.free(table.card(id)) && is(table.card(id))) return effect;
            anyCovered |= !table.free(table.card(id));
        }
        return anyCovered && frees(card) == 0 ? inNeed : uncover;
    };
    const auto& waste = table.wasteCards();
    switch (card.t) {
        case kind::volcano:
        case kind::gift:
            return effect;
        case kind::moleCatcher:
            return worthIt([](const Card& c) { return c.t == kind::mole; }) == effect ? effect : none;
        case kind::windmill:
            return worthIt([](const Card& c) { return c.fl > 0; });
        case kind::magnet:
            return worthIt([&](const Card& c) { return c.ordinary() && c.t / 2 == card.num - 1; });
        default:
            break;
    }
    if (card.mirrorState == 0 || waste.empty()) return none;
    const Card& top = table.card(waste.back());
    return top.ordinary() && !top.wildcard() ? effect : none;
}
