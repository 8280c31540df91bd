// A mole catcher throws its net at a mole, and all three jump off the screen.
#include "cards/table/CardTableLayer.h"
#include "engine/graphics/Sprite.h"
#include "made/names/cards.h"
#include "made/names/shell.h"

using namespace engine;

namespace {

using NodeCardMole = CardOf<res::mole_card>;
using NodeCardMoleCatcher = CardOf<res::mole_catcher_card>;

constexpr float belowScreen = -480, aside = 150;

ActionPtr jumpOff(Node& node, Seconds time, float byX, float height) {
    return sequence({jumpTo(time, {node.position().x + byX, belowScreen}, height), removeSelf()});
}

void throwNet(LayerCardTable& table, const Happening& h) {
    NodeCard &catcher = table.card(h.card), &mole = table.card(h.other);
    const Point from = catcher.position(), to = mole.position();
    const auto net = create<Sprite>("parentparents/will_couple.png");
    net->setPosition(from);
    net->setScale(1.3f);
    table.add(net, effectZ);
    net->run(sequence({together({jumpTo(h.seconds, to, 150), rotateBy(h.seconds, 720)}),
                       together({jumpTo(h.seconds, {from.x - aside, belowScreen}, 250), rotateBy(h.seconds, -360)}),
                       removeSelf()}));
    find(catcher.face, res::art)->setVisible(false);
    catcher.setZ(flyingZ);
    catcher.run(jumpOff(catcher, h.seconds, from.x > to.x ? -aside : aside, 250));
}

void flyOff(LayerCardTable& table, const Happening& h) {
    constexpr Seconds surprise = 0.2f;
    NodeCard& mole = table.card(h.card);
    find<Figure>(mole.face, res::art)->play("mole_2", false);
    mole.setZ(flyingZ);
    mole.run(sequence({wait(surprise), jumpOff(mole, h.seconds - surprise, -aside, 280)}));
}

} // namespace

const CardLook looks::mole{
    .cards = {{kind::mole, makeCard<NodeCardMole>}, {kind::moleCatcher, makeCard<NodeCardMoleCatcher>}},
    .events = {{What::catcher, throwNet}, {What::moleCaught, flyOff}},
};
