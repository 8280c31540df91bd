// The rule book: what holds when, and in which order. Rules.cpp is its table of contents; every special card, and every
// thing that a card can wear, has its own small file in kinds/ with the functions declared at the end of this one.
//
// A rule changes the table at once and tells what happens; what takes time it leaves to CardTable::after.
#pragma once

#include "cards/model/CardTable.h"

namespace rules {

using OfTable = void (*)(CardTable&);
using OfCard = void (*)(CardTable&, Card&);
using Seconds = CardTable::Seconds;

/// Something on a card that swallows the top waste card before the card itself can be played.
struct Cover {
    bool (*on)(const Card&);
    OfCard feed; // the waste card is on its way and arrives after `feedTime`
    const char* sound;
};
constexpr Seconds feedTime = 0.3f;
/// The cover that a tap takes off next, or none.
const Cover* coverOn(const Card&);

/// What a kind of card does by itself.
struct Kind {
    int t;
    OfCard freed;     // the last card on it has left
    OfCard dealtFree; // nothing lay on it to begin with
    OfCard tapped;    // ... while it is free and the waste doesn't take it
};
const Kind& kindOf(const Card&);

/// Before a card leaves the table for the waste, and after.
void beforePlay(CardTable&, Card& played);
void afterPlay(CardTable&, Card& played);
/// When the player draws from the stock, and when the drawn card lies on others.
void whenDrawing(CardTable&);
void whenDrawn(CardTable&);

// ---- The rules themselves, under the name of their file in kinds/

// Face
void turnUp(CardTable&, Card&);
void turnUpAfterDeal(CardTable&, Card&);
void refuse(CardTable&, Card&);
void flipFaces(CardTable&);
void showFace(CardTable&, Card&);
/// On the waste a card wears nothing.
void undress(Card&);
// Wheat, Leaves
void cutWheat(CardTable&, Card&);
void peelLeaf(CardTable&, Card&);
// Generator
void removeGenerator(CardTable&, Card&);
void tickGenerators(CardTable&);
// Ice
void breakIce(CardTable&, Card&);
void letItSnow(CardTable&);
void shakeOffSnow(CardTable&, Card&);
// Bomb
void defuseBomb(CardTable&, Card&);
void tickBombs(CardTable&);
// Medusa
void hitStone(CardTable&, Card&);
void tickMedusas(CardTable&);
// Hourglass, Drift
void turnHourglasses(CardTable&);
void driftRanks(CardTable&);
/// What the card shows after the move that is being made.
int nextRank(const Card&);
// Mirror
void copyWasteFace(CardTable&, Card&);
// Pickups
void countForPass(CardTable&, Card&);
void payCoinBag(CardTable&, Card&);
void collectTokens(CardTable&, Card&);
// Woodpecker
void sendWoodpecker(CardTable&, Card&);
// TimedBonus
void payTimedBonus(CardTable&, Card&);
void passBonusTime(CardTable&, Seconds);

// Volcano, Magnet, Mole, Windmill
void eruptVolcano(CardTable&, Card&);
void attractCards(CardTable&, Card&);
void sendCatcherToMole(CardTable&, Card&);
void blowWindmill(CardTable&, Card&);
// ExtraStock
void payOutStockCards(CardTable&, Card&);
// Gift
void openGift(CardTable&, Card&);
void openBareGift(CardTable&, Card&);
// Countdown
void tickCountdowns(CardTable&);
// Bottle
void pourIntoBottle(CardTable&, Card&);
/// Where no other card can be used any more, whatever is drawn, a bottle fills by itself: others may lie under it.
void fillLastBottle(CardTable&);
// Collector
/// The collector that takes this card on its way to the waste, or noCard.
int collectTarget(CardTable&, const Card&);

// ---- For the rules

/// Does something with every free card that `is` so. A card that leaves meanwhile makes no other miss its turn.
template <class Is, class Does>
void eachFree(CardTable& table, Is is, Does does) {
    std::vector<int> found;
    for (const int id : table.tableCards())
        if (is(table.card(id)) && table.free(table.card(id))) found.push_back(id);
    for (const int id : found)
        if (table.card(id).phase == Phase::table) does(table.card(id));
}

/// An ordinary card that wears nothing, but for a mirror or a generator: effects that take any card take it.
bool plain(const Card&);
/// The cards that a volcano or a countdown card hits, up to four: free ones first, then those under a single card.
std::vector<int> chooseTargets(CardTable&);
/// Off the table, down and out.
void fall(CardTable&, Card&);
/// The card hands over what it carries, and keeps its place, what it covers and its key.
void becomeJoker(CardTable&, Card&);

} // namespace rules
