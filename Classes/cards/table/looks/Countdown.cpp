// A countdown card counts the cards played, and strikes at 0. What becomes of the others stands in Strike.cpp.
#include "cards/table/CardTableLayer.h"
#include "made/names/cards.h"
#include "made/names/shell.h"

using namespace engine;

namespace {

class NodeCardCountdown : public CardOf<res::countdown_card> {
public:
    void refresh(const Card& card) override {
        NodeCard::refresh(card);
        showCount(*storm(), card.sn);
    }
    std::shared_ptr<Figure> storm() const { return find<Figure>(face, res::art); }
};

void count(LayerCardTable& table, const Happening& h) {
    const auto storm = table.card<NodeCardCountdown>(h.card).storm();
    storm->play("counts", false);
    if (h.number) storm->queue("idle", true);
}

void strike(LayerCardTable& table, const Happening& h) {
    constexpr Seconds warns = 0.4f, fades = 0.6f;
    NodeCardCountdown& card = table.card<NodeCardCountdown>(h.card);
    card.storm()->play("strikes", false);
    card.setZ(flyingZ);
    card.run(sequence({scaleTo(warns, 1.25f), together({scaleTo(fades, 1.4f), fadeOut(fades)}), removeSelf()}));
}

} // namespace

const CardLook looks::countdown{
    .cards = {{kind::countdown, makeCard<NodeCardCountdown>}},
    .events = {{What::counts, count}, {What::strikes, strike}},
};
