// Cards go to the waste, from the table and from the stock, and come back from it.
#include "cards/table/LayerCardTable.h"

using namespace engine;

namespace {

void play(LayerCardTable& table, const Happening& h) {
    NodeCard& card = table.card(h.card);
    // One whole turn, outwards, that ends upright.
    const float turn = (card.position().x > 0 ? -360.f : 360.f) - std::trunc(card.rotation());
    card.stopActions();
    card.setScale(1);
    card.setZ(flyingZ);
    if (h.other == noCard)
        return card.run(together({jumpTo(h.seconds, table.wastePosition(), 250), rotateBy(h.seconds, turn)}));
    const Seconds half = h.seconds / 2;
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
