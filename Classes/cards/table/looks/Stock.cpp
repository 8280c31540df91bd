// New cards join the stock.
#include "Young/Effects.h"
#include "Young/Sound.h"
#include "cards/table/CardTableLayer.h"

using namespace engine;

namespace {

void arrive(LayerCardTable& table, const Happening& h) {
    NodeCard& card = table.card(h.card);
    card.setInPlace(false);
    card.setVisible(false);
    table.arrangeStock(0);
    card.run(sequence({wait(h.seconds), call([&table, id = h.card] {
                           table.rest(id);
                           table.card(id).playAnimation(StockArrive);
                       })}));
    runDelayWine(
        card, [sound = h.sound] { playSoundHelp(sound); }, h.seconds + 0.41666666f);
}

void jumpIn(LayerCardTable& table, const Happening& h) {
    NodeCard& card = table.card(h.card);
    const Point slot = card.position();
    card.setInPlace(false);
    card.setPosition(0, 0);
    table.arrangeStock(0.3f);
    card.run(sequence({together({jumpTo(h.seconds, slot, 150), rotateBy(h.seconds, 360)}),
                       call([&table, id = h.card] { table.rest(id); })}));
}

// Out of the streak bar, each card with a small turn of its own.
void flyIn(LayerCardTable& table, const Happening& h) {
    constexpr Seconds flight = 0.66f, turn = flight / 3;
    NodeCard& card = table.card(h.card);
    const Point slot = card.position();
    card.setInPlace(false);
    card.setPosition(table.placeOf(table.streakBar, {420, 200}));
    card.setScale(0.3f);
    card.setRotation(float(h.card * 13 % 40 - 20));
    card.setOpacity(0);
    const auto leaves = [&table, &card, sound = h.sound] {
        card.setOpacity(255);
        if (sound) playSoundHelp(sound);
        table.arrangeStock(0.3f);
    };
    card.run(sequence({wait(h.seconds), call(leaves),
                       together({moveTo(flight, slot), scaleTo(flight * 0.67f, 1),
                                 sequence({rotateTo(turn, 20), rotateTo(turn, -20), rotateTo(turn, 0)})}),
                       call([&table, id = h.card] { table.rest(id); })}));
}

} // namespace

const CardLook looks::stock{
    .events =
        {
            {What::arrives, arrive, CardLook::Event::itself},
            {What::jumpsIn, jumpIn},
            {What::fliesIn, flyIn, CardLook::Event::itself},
        },
};
