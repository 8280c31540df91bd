// A volcano flies to the middle and throws a burning rock at every card that it plays.
#include "cards/table/CardTableLayer.h"
#include "engine/graphics/Particles.h"
#include "engine/graphics/Sprite.h"
#include "made/names/cards.h"
#include "made/names/shell.h"

using namespace engine;

namespace {

class NodeCardVolcano : public CardOf<res::volcano_card> {
public:
    void startEruption() { find<Figure>(face, res::art)->play("erupts", true); }
};

void erupt(LayerCardTable& table, const Happening& h) {
    constexpr Seconds interval = 35 / 60.f, lastRock = 1.5f;
    table.toMiddle(h.card, h.seconds);
    if (h.number == 0) return;
    table.card<NodeCardVolcano>(h.card).startEruption();
    table.shake(interval * float(h.number) + lastRock);
}

void throwRock(LayerCardTable& table, const Happening& h) {
    const Point target = table.card(h.card).position();
    const auto rock = create<Sprite>("parentparents/not_combinatorial.png");
    rock->setPosition(target + Point{300, 600});
    const auto trail = create<Particles>("cold/chil_rule.plist");
    trail->setPosition(rock->size().width / 2, rock->size().height / 2);
    rock->add(trail, -1);
    table.add(rock, effectZ);
    rock->run(sequence({moveTo(h.seconds, target), removeSelf()}));
}

void hit(LayerCardTable& table, const Happening& h) {
    table.playLayoutEffect("quillmoor_exam_berry.csb", table.card(h.card).position(), effectZ);
}

} // namespace

const CardLook looks::volcano{
    .cards = {{kind::volcano, makeCard<NodeCardVolcano>}},
    .events = {{What::erupts, erupt}, {What::rock, throwRock}, {What::rockHits, hit}},
};
