#include "cards/model/Rules.h"

namespace rules {

const Cover* coverOn(const Card&) {
    return nullptr;
}

const Kind& kindOf(const Card& card) {
    static const Kind ordinary{0, turnUp, faceFromStart, refuse};
    return ordinary;
}

void afterPlay(CardTable&, Card&) {}

void whenDrawing(CardTable&) {}

void whenDrawn(CardTable&) {}

} // namespace rules
