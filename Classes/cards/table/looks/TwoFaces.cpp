// A card with two faces turns round with every move: the upper one counts.
#include "cards/table/CardTableLayer.h"
#include "engine/graphics/Sprite.h"
#include "made/names/cards.h"
#include "made/names/parts.h"

using namespace engine;

namespace {

void draw(Figure& card, const Card& data) {
    const auto body = find(card.drawn(), res::body);
    for (int i = 0; i < 2; i++) {
        const int rank = data.inversed[size_t(i)] % 13, suit = data.inversed[size_t(i)] / 13;
        const std::string colour = suit > 1 ? "black_" : "red_";
        find<Sprite>(body, series(res::rank, i))
            ->setPicture("parentparents/" + colour + std::to_string(rank + 1) + ".png");
        find<Sprite>(body, series(res::suit, i))->setPicture("parentparents/type_" + std::to_string(suit + 1) + ".png");
    }
}

void turnRound(LayerCardTable& table, const Happening& h) {
    if (const auto card = table.card(h.card).worn(res::two_faces))
        card->play(table.rules().card(h.card).secondFace ? "second" : "first", false);
}

} // namespace

const CardLook looks::twoFaces{
    .overlays = {{res::two_faces, [](const Card& c) { return c.inversed.size() > 1; }, draw}},
    .events = {{What::flip, turnRound}},
};
