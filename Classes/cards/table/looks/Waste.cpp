// Cards go to the waste, from the table and from the stock, and come back from it.
#include <cmath>

#include "cards/table/CardTableLayer.h"

using namespace engine;

namespace {

// A played card comes towards the player on its way and drops onto the waste from a little above it.
constexpr float nearest = 1.25f, landing = 1.12f;

void play(LayerCardTable& table, const Happening& h) {
    NodeCard& card = table.card(h.card);
    // One whole turn, outwards, that ends upright.
    const float turn = (card.position().x > 0 ? -360.f : 360.f) - std::trunc(card.rotation());
    card.stopActions();
    card.setScale(1);
    card.setZ(flyingZ);
    const Seconds half = h.seconds / 2;
    if (h.other == noCard)
        return card.run(together(
            {jumpTo(h.seconds, table.wastePosition(), 250), rotateBy(h.seconds, turn),
             sequence({ease(Ease::sineOut, scaleTo(half, nearest)), ease(Ease::sineIn, scaleTo(half, landing))})}));
    card.run(
        sequence({together({moveTo(half, table.card(h.other).position()), rotateBy(half, 360), scaleTo(half, 0.5f)}),
                  together({moveTo(half, table.wastePosition()), rotateBy(half, turn), scaleTo(half, 1)})}));
}

void draw(LayerCardTable& table, const Happening& h) {
    table.rest(h.card);
    NodeCard& card = table.card(h.card);
    card.setPosition(table.stockPosition(0));
    card.setZ(flyingZ);
    card.playAnimation(StockToWaste);
    card.run(moveTo(h.seconds, table.wastePosition()));
    table.arrangeStock(h.seconds);
}

void land(LayerCardTable& table, const Happening& h) {
    table.rest(h.card);
    table.arrangeWaste();
    if (table.rules().card(h.card).pile == Pile::stock) return; // this one has only turned over
    NodeCard& card = table.card(h.card);
    card.setScale(landing);
    card.run(sequence({ease(Ease::cubicIn, scaleTo(0.05f, 0.95f)), scaleTo(0.09f, 1)}));
    table.playLayoutEffect("cards/landing.csb", table.wastePosition(), 0);
}

void feed(LayerCardTable& table, const Happening& h) {
    table.rest(h.card);
    NodeCard& card = table.card(h.card);
    card.setZ(flyingZ);
    card.run(sequence({together({moveTo(h.seconds, table.card(h.other).position()), rotateBy(h.seconds, 180),
                                 scaleTo(h.seconds, 0.5f)}),
                       removeSelf()}));
    table.arrangeWaste();
}

void takeBack(LayerCardTable& table, const Happening& h) {
    const Card& data = table.rules().card(h.card);
    NodeCard& card = table.card(h.card);
    card.setZ(flyingZ);
    card.run(sequence({together({moveTo(h.seconds, table.home(data)), rotateTo(h.seconds, float(data.r))}),
                       call([&table, id = h.card] { table.rest(id); })}));
    table.arrangeWaste();
}

void putBack(LayerCardTable& table, const Happening& h) {
    NodeCard& card = table.card(h.card);
    card.playAnimation(WasteToStock);
    table.arrangeWaste();
    table.arrangeStock(h.seconds);
    card.setZ(flyingZ);
    card.run(sequence({wait(h.seconds), call([&table, id = h.card] { table.rest(id); })}));
}

} // namespace

const CardLook looks::waste{
    .events =
        {
            {What::plays, play},
            {What::draws, draw},
            {What::lands, land},
            {What::feeds, feed},
            {What::takesBack, takeBack},
            {What::putsBack, putBack},
        },
};
