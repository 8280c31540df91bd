// What the player has chosen before the level happens to the freshly dealt table.
#include "Young/Effects.h"
#include "cards/table/CardTableLayer.h"
#include "made/names/cards.h"

using namespace engine;

namespace {

void strikeCard(LayerCardTable& table, const Happening& h) {
    constexpr Seconds thunder = 1.25f;
    table.shake(thunder);
    if (h.card != noCard) table.playLayoutEffect(res::lightning, table.card(h.card).position(), flyingZ - 1);
}

// A joker looks round above the table and settles on a card; where none will do, it leaves.
void seekPlace(LayerCardTable& table, const Happening& h) {
    const Seconds step = h.seconds / 3;
    Card joker;
    joker.t = kind::joker;
    joker.faceUp = true;
    const auto seeker = looks::cardFactory(joker);
    seeker->show(ShowFront);
    seeker->setPosition(0, 250);
    seeker->setScale(0);
    table.add(seeker, effectZ);
    if (h.card == noCard)
        return seeker->run(sequence({ease(Ease::backOut, scaleTo(step, 1.2f)), wait(step),
                                     ease(Ease::backIn, scaleTo(step, 0)), removeSelf()}));

    addGladEffect(*seeker, "ski/quillmoor_dat_hall.plist", {}, {0.5f, 0.5f}, 1)->setZ(-1);
    const NodeCard& target = table.card(h.card);
    seeker->run(
        sequence({together({ease(Ease::backOut, scaleTo(step, 1.3f)), ease(Ease::sineInOut, moveTo(step, {0, 0}))}),
                  together({ease(Ease::sineInOut, moveTo(step, target.position())), rotateTo(step, target.rotation())}),
                  ease(Ease::cubicIn, scaleTo(step, 1)), removeSelf()}));
}

} // namespace

const CardLook looks::boosters{.events = {{What::lightning, strikeCard}, {What::jokerSeeks, seekPlace}}};
