#include "cards/model/Rules.h"

namespace rules {

// A tap on a card that fits takes the first of these off it instead of playing the card.
const Cover covers[] = {
    {[](const Card& c) { return c.l == 1; }, cutWheat, "quillmoor_ref_receive"},
    {[](const Card& c) { return c.cl > 0; }, peelLeaf, nullptr},
    {[](const Card& c) { return c.h > 0; }, removeGenerator, "quillmoor_int_brazil"},
    {[](const Card& c) { return c.iceState > 0; }, breakIce, "quillmoor_tb_implementation"},
    {[](const Card& c) { return c.b > 0; }, defuseBomb, nullptr},
    {[](const Card& c) { return c.medusaState > 0; }, hitStone, "quillmoor_ref_receive"},
};

const Kind ordinary = {0, turnUp, turnUpAfterDeal, refuse};
const Kind kinds[] = {
    // kind             freed             dealt free        tapped
    {kind::addStock, payOutStockCards, payOutStockCards, refuse},
    {kind::dice, payOutStockCards, payOutStockCards, refuse},
    {kind::volcano, turnUp, turnUpAfterDeal, eruptVolcano},
    {kind::magnet, turnUp, turnUpAfterDeal, attractCards},
    {kind::gift, openBareGift, turnUpAfterDeal, openGift},
    {kind::moleCatcher, turnUp, turnUpAfterDeal, sendCatcherToMole},
    {kind::windmill, turnUp, turnUpAfterDeal, blowWindmill},
};

const OfCard leaving[] = {countForPass, pourIntoBottle};

// A card was played from the table: this is what its neighbours make of it ...
const OfTable everyPlay[] = {
    tickGenerators, flipFaces, turnHourglasses, letItSnow, tickCountdowns, tickMedusas, tickBombs, driftRanks,
};
// ... and this is what it had with it.
const OfCard carried[] = {
    payCoinBag, collectTokens, sendWoodpecker, shakeOffSnow, payTimedBonus, showFace,
};

const OfTable everyDraw[] = {flipFaces, tickGenerators};
const OfTable everyDrawnCard[] = {tickBombs, driftRanks};

const Cover* coverOn(const Card& card) {
    for (const Cover& cover : covers)
        if (cover.on(card)) return &cover;
    return nullptr;
}

const Kind& kindOf(const Card& card) {
    for (const Kind& kind : kinds)
        if (kind.t == card.t) return kind;
    return ordinary;
}

void beforePlay(CardTable& table, Card& played) {
    for (const OfCard rule : leaving) rule(table, played);
}

void afterPlay(CardTable& table, Card& played) {
    for (const OfTable rule : everyPlay) rule(table);
    for (const OfCard rule : carried) rule(table, played);
}

void whenDrawing(CardTable& table) {
    for (const OfTable rule : everyDraw) rule(table);
}

void whenDrawn(CardTable& table) {
    for (const OfTable rule : everyDrawnCard) rule(table);
}

} // namespace rules
