// Snow counts the cards played, then throws two snowballs. What they hit is in ice, until a waste card breaks it.
#include "Young/Sound.h"
#include "cards/table/CardTableLayer.h"
#include "engine/graphics/Sprite.h"
#include "made/names/cards.h"

using namespace engine;

namespace {

void count(LayerCardTable& table, const Happening& h) {
    table.card(h.card).gesture(res::snow, "counts");
}

void throwSnowball(LayerCardTable& table, const Happening& h) {
    constexpr Seconds flight = 0.8f;
    const Point hands[] = {{-25.3f, 4.3f}, {27.9f, 4.3f}};
    const bool first = h.number == 0;
    const auto ball = create<Sprite>("effects/snowball.png");
    ball->setPosition(table.card(h.card).position() + hands[first ? 0 : 1]);
    ball->setVisible(false);
    table.add(ball, effectZ);
    ball->run(sequence({wait(h.seconds - flight), call([ball = ball.get(), first] {
                            ball->setVisible(true);
                            if (first) playSoundHelp("quillmoor_rea_space");
                        }),
                        together({jumpTo(flight, table.card(h.other).position(), 200), rotateBy(flight, 360)}),
                        removeSelf()}));
}

} // namespace

const CardLook looks::snow{
    .overlays = {{res::snow, [](const Card& c) { return c.sf > 0; },
                  [](Figure& snow, const Card& c) { showCount(snow, c.sf); }, Overlay::onCard, true},
                 {res::ice, [](const Card& c) { return c.iceState > 0; }, nullptr, Overlay::onCard}},
    .events = {{What::snow, count}, {What::snowball, throwSnowball}},
};
