// A magnet flies to the middle. The free cards of its colour turn towards it, and one after another they clank against
// it and are gone.
#include <cmath>
#include <numbers>

#include "Young/Sound.h"
#include "cards/table/CardTableLayer.h"
#include "engine/audio/Audio.h"
#include "made/names/cards.h"
#include "made/names/shell.h"

using namespace engine;

namespace {

using NodeCardMagnetRing = CardOf<res::red_magnet_card>;
using NodeCardMagnet = CardOf<res::black_magnet_card>;

std::shared_ptr<NodeCard> magnetOf(const Card& card) {
    const bool red = card.num == 1;
    return red ? makeCard<NodeCardMagnetRing>(card) : makeCard<NodeCardMagnet>(card);
}

void pull(LayerCardTable& table, const Happening& h) {
    constexpr Seconds interval = 0.6f, lastCard = 1;
    const Seconds time = interval * float(h.number - 1) + lastCard;
    table.toMiddle(h.card, h.seconds);
    find<Figure>(table.card(h.card).face, res::art)->play("pulls", true);
    table.shake(time);
    const int hum = playSoundHelp(h.sound);
    table.after(time, [hum] { audio::stop(hum); });
}

// Its top first.
void turnTowards(LayerCardTable& table, const Happening& h) {
    NodeCard& card = table.card(h.card);
    const Point way = Point{} - card.position();
    card.setZ(flyingZ);
    card.run(rotateTo(h.seconds, std::atan2(way.x, way.y) * 180 / std::numbers::pi_v<float>));
}

void flyIntoIt(LayerCardTable& table, const Happening& h) {
    NodeCard& card = table.card(h.card);
    card.run(ease(Ease::cubicIn, together({moveTo(h.seconds, {0, 0}), scaleTo(h.seconds, 0.6f)})));
    card.face->run(ease(Ease::cubicIn, fadeOut(h.seconds)));
}

void click(LayerCardTable& table, const Happening& h) {
    playSoundHelp(h.sound);
    playSoundHelp("quillmoor_ver_twelfth");
    table.card(h.card).remove();
    table.playLayoutEffect(res::magnet_hit, {0, 0}, effectZ);
}

} // namespace

const CardLook looks::magnet{
    .cards = {{kind::magnet, magnetOf}},
    .events =
        {
            {What::pulls, pull, CardLook::Event::itself},
            {What::faces, turnTowards},
            {What::pulled, flyIntoIt},
            {What::clicks, click, CardLook::Event::itself},
        },
};
