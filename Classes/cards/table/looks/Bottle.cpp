// A bottle takes the cards of one suit, and with the third one its cork flies off and other cards are washed away.
#include "Young/Sound.h"
#include "cards/table/CardTableLayer.h"
#include "engine/graphics/Sprite.h"
#include "made/names/cards.h"
#include "made/names/parts.h"
#include "made/names/shell.h"

using namespace engine;

namespace {

// Suits count from 0 and the pictures from 1: suit 2 is type_3.png.
std::string pictureOf(int suit) {
    return "parentparents/type_" + std::to_string(suit + 1) + ".png";
}

// The suit's picture sits inside what the glass figure draws, so it is looked up through `glass`
// each time.
class NodeCardBottle : public CardOf<res::bottle_card> {
public:
    void refresh(const Card& card) override {
        NodeCard::refresh(card);
        suit()->setPicture(pictureOf(card.bottleSuit));
    }
    void fill(int level) {
        const std::string number = std::to_string(level);
        glass()->play("fills" + number, false);
        // The third filling has no clip to follow it, as the bottle leaves the table then.
        if (level < 3) glass()->queue("level" + number, true);
    }
    std::shared_ptr<Sprite> suit() const { return find<Sprite>(glass()->drawn(), res::body, res::suit); }

private:
    std::shared_ptr<Figure> glass() const { return find<Figure>(face, res::art); }
};

void pour(LayerCardTable& table, const Happening& h) {
    const auto suit = create<Sprite>(pictureOf(table.rules().card(h.other).bottleSuit));
    // The label lies nested in the bottle's figure, so its place goes by way of the world to the
    // table's own coordinates, in which the flying suit moves.
    const Point label = table.ownPoint(table.card<NodeCardBottle>(h.other).suit()->worldPosition());
    suit->setPosition(table.card(h.card).position() + Point{24, 48});
    suit->setScale(1.2f);
    table.add(suit, effectZ);
    suit->run(sequence(
        {ease(Ease::sineOut, together({jumpTo(h.seconds, label, 100), scaleTo(h.seconds, 1)})), removeSelf()}));
}

void fill(LayerCardTable& table, const Happening& h) {
    constexpr int full = 3;
    constexpr Seconds bursts = 1.9f, fades = 0.4f;
    NodeCardBottle& bottle = table.card<NodeCardBottle>(h.card);
    bottle.fill(h.number);
    if (h.number < full) return;
    bottle.setZ(flyingZ);
    // The glass has 1.9 seconds for its last clip, then shrinks and fades for 0.4; after 2.3 the
    // node is gone.
    bottle.run(
        sequence({wait(bursts), together({ease(Ease::backIn, scaleTo(fades, 0.5f)), fadeOut(fades)}), removeSelf()}));
}

// The wave is made at once but waits hidden at the bottle for 0.6 seconds; it lands at 1.6 and
// goes at about 2.5. The sound waits with it, hence `itself` in the list below.
void splash(LayerCardTable& table, const Happening& h) {
    constexpr Seconds leaves = 0.6f, flight = 1, soaks = 0.9166667f;
    const NodeCard& target = table.card(h.card);
    const auto wave = create<Figure>(PartName(res::bottle_splash));
    wave->setPosition(table.card(h.other).position() + Point{0, 50});
    wave->setVisible(false);
    table.add(wave, effectZ);
    // The calls hold a bare pointer, because a shared one inside the node's own action could keep
    // the node alive. The sound is copied, since `h` is only a reference and may be gone by then.
    wave->run(sequence({wait(leaves), call([wave = wave.get(), sound = h.sound] {
                            if (sound) playSoundHelp(sound);
                            wave->setVisible(true);
                            wave->play("bursts", false);
                            wave->queue("flies", true);
                        }),
                        jumpTo(flight, target.position(), 200),
                        call([wave = wave.get()] { wave->play("hits", false); }), wait(soaks), removeSelf()}));
}

} // namespace

const CardLook looks::bottle{
    .cards = {{kind::bottle, makeCard<NodeCardBottle>}},
    .events = {{What::pours, pour}, {What::fills, fill}, {What::splash, splash, CardLook::Event::itself}},
};
