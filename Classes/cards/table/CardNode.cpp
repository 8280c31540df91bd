#include "cards/table/CardNode.h"

#include <algorithm>

#include "engine/core/Action.h"
#include "engine/core/Log.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "made/names/cards.h"
#include "made/names/parts.h"
#include "shell/Find.h"

using namespace engine;

namespace {

// What all cards have in common: resources/layouts/shared/cards.layout.
constexpr int poses[] = {20, 0, 145};
constexpr struct { int first, last; } turns[] = {{0, 20}, {30, 50}, {51, 70}, {74, 93}, {145, 170}, {200, 230}};

constexpr Colour light{255, 255, 255};
constexpr int blushing = 2;

/// Plays the last clip of a figure and lets it go.
void takeOff(const std::shared_ptr<Figure>& figure) {
    figure->play("off", false);
    figure->everyFrame([gone = figure.get()](Seconds) {
        if (!gone->playing()) gone->remove();
    });
}

} // namespace

bool NodeCard::init(int layout) {
    const std::string file = PartName(layout);
    root = layout::load(file);
    timeline = layout::timeline(file);
    root->run(timeline);
    add(root);
    body = find(root, res::body);
    face = find(body, res::face);
    back = find(body, res::back);
    return true;
}

void NodeCard::bindData(const Card& card) {
    setName("card_" + std::to_string(card.id));
    refresh(card);
}

void NodeCard::refresh(const Card& card) {
    constexpr Colour shade{150, 160, 185};
    left = card.phase != Phase::stock && !card.lies();
    setInPlace(lies);
    body->stopAction(blushing);
    body->setColour(light);
    // A card that doesn't turn over is in the shade until it is free.
    if (!card.turns()) face->setColour(card.faceUp ? light : shade);

    for (const Overlay* overlay : looks::overlays()) {
        const auto found = std::ranges::find(wears, overlay, &Worn::overlay);
        const bool wearsIt = found != wears.end(), should = overlay->worn(card);
        if (wearsIt && !should) {
            takeOff(found->figure);
            wears.erase(found);
        }
        if (!should) continue;
        auto figure = wearsIt ? found->figure : create<Figure>(PartName(overlay->layout));
        if (overlay->refresh) overlay->refresh(*figure, card);
        if (wearsIt) continue;
        figure->play("on", false);
        figure->queue("idle", true);
        figure->setPosition(cardSize.width / 2, cardSize.height / 2);
        (overlay->place == Overlay::onCard ? body : face)->add(figure, overlay->place == Overlay::belowRank ? 0 : 1);
        wears.push_back({overlay, std::move(figure)});
    }
}

void NodeCard::blush() {
    constexpr Colour no{255, 180, 170};
    body->setColour(no);
    if (!find<Button>(root, res::button)->held()) growPale();
}

void NodeCard::growPale() {
    constexpr Seconds seen = 0.6f;
    if (body->colour() == light) return;
    for (const Worn& one : wears)
        if (one.figure->has("holds")) one.figure->once("holds");
    body->stopAction(blushing);
    body->run(sequence({wait(seen), tintTo(0.3f, light)}), blushing);
}

void NodeCard::setInPlace(bool now) {
    lies = now;
    find<Button>(root, res::button)->setEnabled(lies && !left);
}

void NodeCard::show(ShowType type) {
    timeline->hold(poses[type]);
}

void NodeCard::playAnimation(CardAnimation animation) {
    timeline->play(turns[animation].first, turns[animation].last);
}

std::shared_ptr<Figure> NodeCard::worn(int layout) const {
    const auto found = std::ranges::find_if(wears, [&](const Worn& w) { return w.overlay->layout == layout; });
    return found == wears.end() ? nullptr : found->figure;
}

void NodeCard::gesture(int layout, const char* clip, const char* then) const {
    const auto figure = worn(layout);
    if (!figure) return;
    figure->play(clip, false);
    figure->queue(then, true);
}

void NodeCard::onTap(std::function<void()> tap) {
    find<Button>(root, res::button)->onTouch([this, tap = std::move(tap)](Press press) {
        if (press == Press::began) tap();
        if (press == Press::ended || press == Press::cancelled) growPale();
    });
}

void showCount(Figure& figure, int count, int digits) {
    find<PictureText>(figure.drawn(), res::body, res::count, res::number)->setString(format("%0*d", digits, count));
}
