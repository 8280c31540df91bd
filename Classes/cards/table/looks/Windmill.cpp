// A windmill flies to the middle, and its wind takes the flowers off the cards.
#include "cards/table/CardTableLayer.h"
#include "made/names/cards.h"

using namespace engine;

namespace {

using NodeCardWindmill = CardOf<res::windmill_card>;

void blow(LayerCardTable& table, const Happening& h) {
    constexpr Seconds rise = 0.5f, fade = 0.35f;
    table.toMiddle(h.card, rise);
    NodeCard& windmill = table.card(h.card);
    windmill.run(sequence({wait(rise), call([&table, face = windmill.face] {
                               face->run(fadeOut(fade));
                               table.playLayoutEffect(res::windmill_turns, {0, 0}, effectZ)->setScale(1.3f);
                           }),
                           wait(h.seconds - rise), removeSelf()}));
}

} // namespace

const CardLook looks::windmill{
    .cards = {{kind::windmill, makeCard<NodeCardWindmill>}},
    .events = {{What::windmill, blow}},
};
