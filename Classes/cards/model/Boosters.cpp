#include "cards/model/Boosters.h"

#include <algorithm>

#include "cards/model/Rules.h"

namespace {

using Seconds = CardTable::Seconds;

// From a random card on, the first plain free one; or none.
int anyPlainCard(CardTable& table, bool besideTheMiddle) {
    const auto cards = table.tableCards();
    const int start = table.luck.below(int(cards.size()));
    for (size_t i = 0; i < cards.size(); i++) {
        const Card& card = table.card(cards[(size_t(start) + i) % cards.size()]);
        if (rules::plain(card) && table.free(card) && !(besideTheMiddle && card.x == 0)) return card.id;
    }
    return noCard;
}

constexpr Seconds again = 0.25f; // until somebody looks again whether the table is ready

void strike(CardTable& table, int charges) {
    constexpr Seconds next = 7 / 12.f, burning = 0.5f;
    if (charges < 1) return;
    const int id = anyPlainCard(table, false);
    const auto leaves = [](const Card& c) { return c.phase == Phase::chosen; };
    if (id == noCard && std::ranges::any_of(table.cards(), leaves)) { // what lies below comes free in a moment
        table.after(
            again, [charges](CardTable& t) { strike(t, charges); }, CardTable::Taps::wait);
        return;
    }
    table.tell({.what = What::lightning, .card = id, .seconds = next + burning, .sound = "quillmoor_pla_australia"});
    if (id == noCard) return;
    table.card(id).phase = Phase::chosen;
    table.after(
        next, [charges](CardTable& t) { strike(t, charges - 1); }, CardTable::Taps::wait);
    table.after(
        next + burning, [id](CardTable& t) { t.playTableCardToWaste(t.card(id)); }, CardTable::Taps::wait);
}

void addColourJoker(CardTable& table, int colour, int place, const char* sound) {
    Card joker;
    joker.t = colour;
    table.joinStock(joker, place, {.what = What::colourJoker, .seconds = 0.8f, .sound = sound});
}

// Each begins its booster and returns how long that takes.

Seconds strikeTableCard(CardTable& table) {
    strike(table, 3);
    return 2.3f;
}

Seconds jokerBooster(CardTable& table) {
    constexpr Seconds settles = 2;
    const int id = anyPlainCard(table, true);
    table.tell({.what = What::jokerSeeks, .card = id, .seconds = settles, .sound = "quillmoor_dep_name"});
    if (id != noCard) {
        table.card(id).phase = Phase::chosen;
        table.after(settles, [id](CardTable& t) { rules::becomeJoker(t, t.card(id)); });
    }
    return 2.06f;
}

Seconds addStockCardsBooster(CardTable& table) {
    constexpr Seconds rolls = 2.15f, interval = 0.3f;
    Card dice;
    dice.t = kind::dice;
    dice.num = 1 + table.luck.below(6);
    dice.faceUp = true;
    const int id = table.newCard(dice, Phase::gone, Pile::nowhere).id;
    table.tell(
        {.what = What::diceRolls, .card = id, .number = dice.num, .seconds = rolls, .sound = "quillmoor_com_large"});
    for (int i = 0; i < dice.num; i++)
        table.after(rolls + interval * float(i),
                    [id, left = dice.num - 1 - i](CardTable& t) { t.insertStockCard(id, left); });
    table.after(rolls + interval * float(dice.num - 1),
                [id](CardTable& t) { t.tell({.what = What::paidOut, .card = id}); });
    return rolls + 0.5f * float(dice.num) + 0.75f;
}

// The red one comes into the front half of the stock, the black one not before it.
Seconds addColourJokers(CardTable& table) {
    constexpr Seconds apart = 0.2f;
    const int size = int(table.stockCards().size()), red = table.luck.below(size > 2 ? size / 2 : size);
    addColourJoker(table, kind::redJoker, red, "quillmoor_dis_sister");
    table.after(apart, [red](CardTable& t) {
        const int black = red ? red + t.luck.below(int(t.stockCards().size()) - red) : 0;
        addColourJoker(t, kind::blackJoker, black, nullptr);
    });
    return 1.5f;
}

constexpr struct {
    int item;
    Seconds (*begin)(CardTable&);
} boosters[] = {{3, strikeTableCard}, {4, jokerBooster}, {5, addStockCardsBooster}, {6, addColourJokers}};

/// One after another; then it is the player's turn.
void runNext(CardTable& table, std::vector<int> left) {
    Seconds busy = again; // lightning takes longer where cards lie in piles
    if (!left.empty()) {
        for (const auto& [item, begin] : boosters)
            if (item == left.front()) busy = begin(table);
        left.erase(left.begin());
    } else if (!table.locked()) {
        return table.teachAboutTable();
    }
    table.after(
        busy, [left](CardTable& t) { runNext(t, left); }, CardTable::Taps::wait);
}

} // namespace

void runStartBoosters(CardTable& table) {
    runNext(table, table.outside().takeBoosters());
}
