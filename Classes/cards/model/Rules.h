// The rule book: what holds when, and in which order. Rules.cpp is its table of contents; every special card, and every
// thing that a card can wear, has its own small file in kinds/ with the functions declared at the end of this one.
//
// A rule changes the table at once and tells what happens; what takes time it leaves to CardTable::after.
#pragma once

#include "cards/model/CardTable.h"

namespace rules {

using OfCard = void (*)(CardTable&, Card&);

/// Something on a card that swallows the top waste card before the card itself can be played.
struct Cover {
    bool (*on)(const Card&);
    OfCard feed; // the waste card reaches it in `feedTime`
    const char* sound;
};
constexpr CardTable::Seconds feedTime = 0.3f;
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

/// After a card was played from the table.
void afterPlay(CardTable&, Card& played);
/// When the player draws from the stock, and when the drawn card lies on others.
void whenDrawing(CardTable&);
void whenDrawn(CardTable&);

// The rules themselves, by the file in kinds/ that holds them.

void turnUp(CardTable&, Card&); // Face
void faceFromStart(CardTable&, Card&);
void refuse(CardTable&, Card&);

} // namespace rules
