// Dealing: the table, the stock, and the next table when one is clear.
#include <algorithm>
#include <map>

#include "cards/model/CardTable.h"
#include "cards/model/Rules.h"

namespace {

using Seconds = CardTable::Seconds;

constexpr Seconds cardInterval = 0.18f * 0.44666668f, flight = 0.67f;
constexpr int stockPlaces = 14; // cards further back share the last one

/// The card that a record makes.
Card made(const CardData& record, Luck& luck) {
    Card card;
    static_cast<CardData&>(card) = record;
    if (card.ordinary() && card.num >= 13 && card.num != wild) card.num = openRank;
    return card;
}

} // namespace

Seconds CardTable::dealDelay(const Card& card) {
    return std::max(0.f, float(card.i) * cardInterval);
}

void CardTable::startLevel() {
    agenda.clear();
    all.clear();
    stock.clear();
    waste.clear();
    waitingTap = noCard;
    result = Outcome::playing;
    tableIndex = comboCount = playedCount = streakCoinsCount = 0;
    hasPlayed = false;
    startTime = outside->now();
    tell({.what = What::starts});
    dealTable();
    addStockCards(level.bottomNum, 0.5f);
}

void CardTable::dealTable() {
    // Nothing is taken back across a deal.
    for (const int id : waste) card(id).pile = Pile::nowhere;

    firstOfTable = int(all.size());
    std::map<int, int> numbers;
    for (const CardData& record : level.table(tableIndex)) {
        numbers.emplace(record.id, int(all.size()));
        newCard(made(record, luck), Phase::dealing, Pile::table);
    }
    endOfTable = int(all.size());

    Seconds last = 0;
    for (int id = firstOfTable; id < endOfTable; id++) {
        std::vector<int> above;
        for (const int other : card(id).o)
            if (const auto found = numbers.find(other); found != numbers.end() && found->second != id)
                above.push_back(found->second);
        card(id).o = above;
        last = std::max(last, dealDelay(card(id)));
    }

    const Seconds dealt = std::max(last, 0.5f + float(std::min(level.bottomNum, stockPlaces)) * 0.1f * 0.67f);
    tell({.what = What::deals, .number = tableIndex, .seconds = dealt + flight, .sound = "quillmoor_mec_finite"});
    after(
        dealt + flight,
        [](CardTable& t) {
            for (int id = t.firstOfTable; id < t.endOfTable; id++) t.card(id).phase = Phase::table;
            for (const int id : t.tableCards())
                if (t.free(t.card(id))) rules::kindOf(t.card(id)).dealtFree(t, t.card(id));
            if (t.tableIndex == 0) t.drawStockCard(true);
        },
        Taps::wait);
}

void CardTable::addStockCards(int count, Seconds delay) {
    for (int i = 0; i < count; i++) {
        const Card& added = newCard(Card{}, Phase::stock, Pile::stock);
        stock.push_back(added.id);
        const int turn = count <= stockPlaces ? count - i : std::max(0, stockPlaces - i);
        tell({.what = What::arrives, .card = added.id, .seconds = delay + float(turn) * 0.07f});
    }
}

Card& CardTable::newCard(Card made, Phase phase, Pile pile) {
    made.id = int(all.size());
    made.phase = phase;
    made.pile = pile;
    return all.emplace_back(std::move(made));
}
