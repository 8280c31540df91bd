// A gift comes to the middle, opens, and its cards jump into the stock.
#include "Young/Effects.h"
#include "Young/Sound.h"
#include "cards/table/CardTableLayer.h"
#include "engine/graphics/Sprite.h"
#include "made/names/cards.h"
#include "made/names/shell.h"

using namespace engine;

namespace {

class NodeCardGift : public CardOf<res::gift_card> {
public:
    std::shared_ptr<Figure> box() const { return find<Figure>(face, res::art); }
};

void open(LayerCardTable& table, const Happening& h) {
    constexpr Seconds opens = 1.7f, fades = 0.3f;
    NodeCardGift& gift = table.card<NodeCardGift>(h.card);
    table.toMiddle(h.card, h.seconds);
    gift.box()->play("opens", false);
    gift.run(sequence({wait(opens), fadeOut(fades), removeSelf()}));
    gift.after(1, [&table] { addGladEffect(table, "particles/sparkles.json", {0, 0}, {0.5f, 0.5f}, 1); });
}

// Side by side above the table, so that the player sees what there is.
void showCard(LayerCardTable& table, const Happening& h) {
    constexpr float apart = 180;
    constexpr Seconds rises = 0.5f, shown = 0.8f, jumps = 0.7f, makesRoom = 0.8f;
    NodeCard& card = table.card(h.card);
    const Point place{apart * (float(h.number) - float(h.other - 1) / 2), 0};
    card.setInPlace(false);
    card.setPosition(0, 0);
    card.setScale(0);
    card.setZ(flyingZ);

    const auto light = create<Sprite>("parentparents/call/reme_add_in.png");
    light->setOpacity(0);
    card.add(light, -1);
    light->run(sequence({wait(h.seconds), fadeIn(rises), wait(0.3f), fadeOut(0.2f), removeSelf()}));

    card.run(sequence({wait(h.seconds), call([] { playSoundHelp("quillmoor_loc_herself"); }),
                       together({ease(Ease::backOut, moveTo(rises, place)), scaleTo(rises, 1.5f)}), wait(shown),
                       call([&table, &card, id = h.card] {
                           playSoundHelp("quillmoor_lif_write_only");
                           const Point slot = table.home(table.rules().card(id));
                           card.run(
                               sequence({together({jumpTo(jumps, slot, 150), rotateBy(jumps, 360), scaleTo(0.5f, 1)}),
                                         call([&table, id] {
                                             table.rest(id);
                                             table.arrangeStock(0);
                                         })}));
                       })}));
    card.after(makesRoom, [&table] { table.arrangeStock(0.3f); });
}

} // namespace

const CardLook looks::gift{
    .cards = {{kind::gift, makeCard<NodeCardGift>}},
    .events = {{What::opens, open}, {What::giftCard, showCard}},
};
