// Cards come to the table, turn over, and leave it when nobody has played them.
#include "Young/Sound.h"
#include "cards/table/CardTableLayer.h"
#include "engine/audio/Audio.h"

using namespace engine;

namespace {

// From above, in a slight bend, one after another.
void flyIn(LayerCardTable& table, const Card& card) {
    constexpr Seconds flight = 0.67f;
    NodeCard& node = table.card(card.id);
    const float lean = card.x > 0 ? -30.f : card.x < 0 ? 30.f : 0.f;
    node.setPosition(card.x * 0.2f, 540);
    node.setScale(0.8f, 1.2f);
    node.setSkew(lean, lean);
    node.setRotation(std::clamp(float(card.r) - card.x / 6, -90.f, 90.f));
    node.run(sequence({wait(CardTable::dealDelay(card)),
                       together({moveTo(flight, {card.x, card.y}), ease(Ease::backIn, rotateTo(flight, float(card.r))),
                                 scaleTo(flight, 1), skewTo(flight, 0, 0)})}));
}

void deal(LayerCardTable& table, const Happening& h) {
    Seconds last = 0;
    for (const Card& card : table.rules().cards()) {
        if (card.phase != Phase::dealing) continue;
        flyIn(table, card);
        last = std::max(last, CardTable::dealDelay(card));
    }
    const int rustle = playSoundHelp(h.sound);
    table.after(last + 1.5f, [rustle] { audio::stop(rustle); });
}

void turnUp(LayerCardTable& table, const Happening& h) {
    if (table.rules().card(h.card).turns()) table.card(h.card).playAnimation(TurnFront);
}

void turnDown(LayerCardTable& table, const Happening& h) {
    if (table.rules().card(h.card).turns()) table.card(h.card).playAnimation(TurnBack);
}

void shakeHead(LayerCardTable& table, const Happening& h) {
    table.rest(h.card);
    table.card(h.card).run(
        sequence({moveBy(0.03f, {-3, 0}), moveBy(0.06f, {6, 0}), moveBy(0.06f, {-6, 0}), moveBy(0.03f, {3, 0})}));
    table.card(h.card).blush();
}

void wave(LayerCardTable& table, const Happening& h) {
    table.rest(h.card);
    table.card(h.card).run(sequence({together({rotateBy(0.1f, -20), scaleTo(0.1f, 1.1f)}), rotateBy(0.2f, 40),
                                     rotateBy(0.2f, -40), together({rotateBy(0.1f, 20), scaleTo(0.1f, 1)})}));
}

void fall(LayerCardTable& table, const Happening& h) {
    NodeCard& card = table.card(h.card);
    const float aside = h.card % 2 ? 50.f : -50.f;
    card.stopActions();
    card.setZ(flyingZ);
    card.run(sequence({jumpTo(h.seconds, {card.position().x + aside, -480}, 250), removeSelf()}));
}

void fade(LayerCardTable& table, const Happening& h) {
    constexpr Seconds time = 0.5f;
    table.card(h.card).run(sequence({fadeOut(time), removeSelf()}));
}

} // namespace

const CardLook looks::dealing{
    .events =
        {
            {What::deals, deal, CardLook::Event::itself},
            {What::turnsUp, turnUp},
            {What::turnsDown, turnDown},
            {What::refuses, shakeHead},
            {What::missed, wave},
            {What::falls, fall},
            {What::effectEnds, fade},
        },
};
