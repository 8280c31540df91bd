// Cards turn up when nothing lies on them any more. Most are dealt without a rank and get one at that moment.
#include "cards/model/Difficulty.h"
#include "cards/model/Rules.h"

namespace rules {

namespace {

constexpr int questLean = 39; // per cent

int newSuit(CardTable& table) {
    int suit = table.luck.below(4);
    if (const int quest = table.outside().questSuit(); quest >= 0 && table.luck.percent(questLean)) suit = quest;
    // A bottle that waits for its suit should not wait for ever.
    for (const int id : table.tableCards()) {
        const Card& card = table.card(id);
        if (card.t != kind::bottle || !table.free(card)) continue;
        if (table.luck.percent(35 + 5 * table.attemptCount)) suit = card.bottleSuit;
        break;
    }
    return suit;
}

void show(CardTable& table, Card& card) {
    // Under its mirror lies a card like any other.
    if (card.t == kind::mirror) {
        card.t = table.luck.below(4);
        if (card.num == openRank) card.num = table.luck.below(13);
    }
    // After an undo it may lie open already, under its leaves.
    if (!std::exchange(card.faceUp, true)) table.tell({.what = What::turnsUp, .card = card.id});
}

} // namespace

void turnUp(CardTable& table, Card& card) {
    if (card.ordinary() && card.num == openRank) {
        const int rank = nextStockNumber(table, true);
        card.setFace(rank, newSuit(table));
    } else if (std::exchange(card.anySuit, false)) {
        card.t = newSuit(table);
    }
    show(table, card);
    if (card.w > 0) table.tell({.what = What::sound, .sound = "quillmoor_bus_hotel"});
    if (card.g > 0) table.teach(Lesson::coins, card.id);
    if (card.t == kind::moleCatcher) table.teach(Lesson::moleCatcher, card.id);
}

void turnUpAfterDeal(CardTable& table, Card& card) {
    if (card.ordinary() && card.num == openRank) card.setFace(table.luck.below(13), table.luck.below(4));
    show(table, card);
}

void refuse(CardTable& table, Card& card) {
    table.tell({.what = What::refuses, .card = card.id, .sound = "quillmoor_bel_when"});
    if (card.mirrorState > 0) copyWasteFace(table, card);
}

void flipFaces(CardTable& table) {
    const char* sound = "quillmoor_pri_bottom"; // once, however many turn
    for (const int id : table.tableCards()) {
        Card& card = table.card(id);
        if (card.inversed.size() < 2) continue;
        card.secondFace = !card.secondFace;
        card.num = card.inversed[card.secondFace] % 13;
        card.t = card.inversed[card.secondFace] / 13;
        table.tell({.what = What::flip, .card = id, .sound = std::exchange(sound, nullptr)});
    }
}

// On its way to the waste a card shows its face and keeps it. An effect can send it there with all that lay on it.
void showFace(CardTable&, Card& card) {
    card.inversed.clear();
    for (const CardField& field : cardFields)
        if (field.does == CardField::covers || field.does == CardField::blocks) card.*field.value = 0;
}

void undress(Card& card) {
    for (const CardField& field : cardFields)
        if (field.does != CardField::counts) card.*field.value = 0;
}

} // namespace rules
