// What moves bring: coins for a combo, keys, points for the quest; and the last cards' own at the end of a level. Coins
// and tokens that fly to a counter are shown by whoever has the counter.
#include <algorithm>

#include "Young/Sound.h"
#include "cards/table/LayerCardTable.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Text.h"
#include "made/Names.h"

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

// The cards left in the stock rise one after another, each with its coins.
void celebrate(LayerCardTable& table, const Happening&) {
    constexpr Seconds begins = 0.3f, interval = 0.13f, rise = 0.33f;
    Seconds turn = begins;
    for (const int id : table.rules().stockCards()) {
        table.rest(id);
        NodeCard& card = table.card(id);
        card.run(sequence({wait(turn), call([&card] { card.playAnimation(StockWave); }), moveBy(rise, {0, 43})}));
        turn += interval;
    }
}

} // namespace

const CardLook looks::rewards{
    .events =
        {
            {What::comboCoins, showCoins},
            {What::questMark, showQuestMatch},
            {What::keyFlies, sendKey},
            {What::wins, celebrate},
            {What::bonus, showCoins},
        },
};
