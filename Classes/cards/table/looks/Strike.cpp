// What a countdown card does at 0: lightning strikes others, one after another, and they fall off the table.
#include "Young/Sound.h"
#include "cards/table/CardTableLayer.h"

using namespace engine;

namespace {

void strike(LayerCardTable& table, const Happening& h) {
    constexpr Seconds lightning = 0.5f, quarter = 0.125f, fall = 0.5f, belowScreen = -480;
    NodeCard& card = table.card(h.card);
    const Point at = card.position();
    table.playLayoutEffect("quillmoor_plac_drop.csb", at, effectZ);
    card.setZ(flyingZ);
    card.run(sequence({wait(lightning), call([&table] {
                           playSoundHelp("quillmoor_des_begin");
                           table.shake(0.2f);
                       }),
                       rotateBy(quarter, -15), rotateBy(2 * quarter, 30), rotateBy(quarter, -15),
                       ease(Ease::cubicIn, moveTo(fall, {at.x, belowScreen})), removeSelf()}));
}

} // namespace

const CardLook looks::countdownStrike{.events = {{What::struck, strike}}};
