// What a card brings to whoever plays it: coins, an event's token, and for a while a little joker.
#include "Young/Effects.h"
#include "cards/table/CardTableLayer.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Widgets.h"
#include "made/names/cards.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "shell/Feature.h"

using namespace engine;

namespace {

bool hasToken(const Card& card) {
    return std::ranges::any_of(card.tokens, [](int tokens) { return tokens > 0; });
}

void showToken(Figure& token, const Card& card) {
    const auto event = std::ranges::find_if(card.tokens, [](int tokens) { return tokens > 0; }) - card.tokens.begin();
    find<Sprite>(token.drawn(), res::body, res::picture)
        ->setPicture(features::get(FeatureId(event)).picture("cards/token_"));
}

// The joker runs along the card for as long as its time lasts.
void run(Figure& bonus, const Card& card) {
    constexpr Point start{10, 30}, end{80, 30};
    const Seconds all = Seconds(card.ti), left = all - card.bonusTime;
    const auto runner = find(bonus.drawn(), res::body, res::art);
    const auto bar = find<LoadingBar>(bonus.drawn(), res::body, "left");
    runner->stopActions();
    runner->setPosition(start + (end - start) * (card.bonusTime / all));
    runner->run(moveTo(left, end));
    bar->stopActions();
    bar->setPercent(100 * left / all);
    bar->run(percentTo(left, 0));
}

void getAway(LayerCardTable& table, const Happening& h) {
    table.playLayoutEffect("quillmoor_exam_minus.csb", table.card(h.card).position(), effectZ);
}

void leap(LayerCardTable& table, const Happening& h) {
    const auto joker = table.playLayoutEffect(res::bonus_flies, table.card(h.card).position(), effectZ);
    addGladEffect(*joker, "cold/chil_chemistry.plist", {}, {0.5f, 0.5f}, 0.7f)->setZ(-1);
    const Point target = table.card(h.other).position();
    joker->run(jumpTo(h.seconds, target, 200));
    joker->after(h.seconds, [&table, target] { table.playLayoutEffect("quillmoor_exam_eai.csb", target, effectZ); });
}

} // namespace

const CardLook looks::carried{
    .overlays = {{res::coin_bag, [](const Card& c) { return c.g > 0; }, nullptr, Overlay::onFace, true},
                 {res::event_token, hasToken, showToken},
                 {res::timed_bonus, [](const Card& c) { return c.ti > 0 && c.faceUp; }, run}},
    .events = {{What::bonusEnds, getAway}, {What::bonusFlies, leap}},
};
