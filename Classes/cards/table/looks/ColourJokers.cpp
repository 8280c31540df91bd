// Jokers that stand for a whole colour.
#include "Young/Sound.h"
#include "cards/table/CardTableLayer.h"
#include "made/names/cards.h"

using namespace engine;

namespace {

using NodeCardRedJoker = CardOf<res::red_joker_card>;
using NodeCardBlackJoker = CardOf<res::black_joker_card>;

// A booster brings both: they show themselves side by side above the table, then whirl into the stock.
void jumpIn(LayerCardTable& table, const Happening& h) {
    constexpr Seconds appears = 0.3f, shown = 2 / 3.f;
    NodeCard& card = table.card(h.card);
    const Point slot = card.position();
    card.setInPlace(false);
    card.setPosition(table.rules().card(h.card).t == kind::redJoker ? 80.f : -80.f, 0);
    card.setScale(0.3f);
    table.arrangeStock(0.2f);
    card.run(sequence({ease(Ease::backOut, scaleTo(appears, 1.3f)), wait(shown), call([&card, sound = h.sound] {
                           card.setZ(flyingZ);
                           if (sound) playSoundHelp(sound);
                       }),
                       together({moveTo(h.seconds, slot), rotateBy(h.seconds, -360), scaleTo(h.seconds, 1)}),
                       call([&table, id = h.card] {
                           table.rest(id);
                           table.arrangeStock(0);
                       })}));
}

} // namespace

const CardLook looks::colourJokers{
    .cards = {{kind::redJoker, makeCard<NodeCardRedJoker>}, {kind::blackJoker, makeCard<NodeCardBlackJoker>}},
    .events = {{What::colourJoker, jumpIn}},
};
