// What moves bring: coins for a combo, keys, points for the quest; and the last cards' own at the end of a level. Coins
// and tokens that fly to a counter are shown by whoever has the counter.
#include <algorithm>

#include "Young/Effects.h"
#include "cards/table/CardTableLayer.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Figure.h"
#include "engine/ui/Text.h"
#include "made/names/cards.h"
#include "made/names/parts.h"

using namespace engine;

namespace {

void showCoins(LayerCardTable& table, const Happening& h) {
    const auto coins = table.playLayoutEffect(res::combo_coins, table.card(h.card).position(), effectZ);
    find<PictureText>(coins, res::body, "Text")->setString("+" + std::to_string(h.number));
}

void showQuestMatch(LayerCardTable& table, const Happening& h) {
    const Point beside{90, -20};
    const auto points = table.playLayoutEffect(res::quest_points, table.card(h.card).position() + beside, effectZ);
    const int suit = std::clamp(table.rules().card(h.card).t, 0, 3);
    find<PictureText>(points, res::body, "Text")->setString(std::to_string(h.number));
    find<Sprite>(points, res::body, res::picture)->setPicture("parentparents/match" + std::to_string(suit) + ".png");
}

void sendKey(LayerCardTable& table, const Happening& h) {
    constexpr Seconds flight = 0.5f;
    const auto key = table.playLayoutEffect("quillmoor_byte_loop.csb", table.card(h.card).position(), effectZ);
    const Point counter = table.placeOf(table.keyCounter, {0, 330});
    key->run(sequence(
        {wait(h.seconds - flight),
         ease(Ease::sineOut, together({scaleTo(flight, 0.5f), moveTo(flight, counter), rotateBy(flight, 720)}))}));
}

void celebrate(LayerCardTable& table, const Happening&) {
    addGladEffect(table, "cards/confetti.plist", {0, 420}, {}, 1)->setZ(effectZ);
}

// The cards left in the stock rise one after another, and each brings its coins.
void rise(LayerCardTable& table, const Happening& h) {
    table.rest(h.card); // it may have come a moment ago
    table.card(h.card).playAnimation(StockWave);
    table.card(h.card).run(sequence({moveBy(h.seconds, {0, 43}), call([&table, h] { showCoins(table, h); })}));
}

void leaveStage(LayerCardTable& table, const Happening&) {
    table.run(fadeOut(0.3f));
}

} // namespace

const CardLook looks::rewards{
    .overlays = {{res::card_key, [](const Card& c) { return c.hasKey; }, nullptr, Overlay::onCard}},
    .events =
        {
            {What::comboCoins, showCoins},
            {What::questMark, showQuestMatch},
            {What::keyFlies, sendKey},
            {What::celebrates, celebrate},
            {What::bonus, rise},
            {What::winOver, leaveStage},
        },
};
