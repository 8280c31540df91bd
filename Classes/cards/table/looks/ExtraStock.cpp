// Add-stock and dice cards fly to the middle as soon as they are free, and stock cards jump out of them.
#include <string>

#include "cards/table/CardTableLayer.h"
#include "engine/graphics/Sprite.h"
#include "made/names/cards.h"
#include "made/names/parts.h"
#include "made/names/shell.h"

using namespace engine;

namespace {

void showLeft(const NodeCard& card, int left) {
    const auto count = find(card.root, res::content);
    count->setVisible(left > 0);
    if (left > 0) find<Sprite>(count, res::number)->setPicture("parentparents/num" + std::to_string(left) + ".png");
}

class NodeCardAddStock : public CardOf<res::add_stock_card> {
public:
    void refresh(const Card& card) override {
        NodeCard::refresh(card);
        showLeft(*this, card.num);
    }
};

class NodeCardDice : public CardOf<res::dice_card> {
public:
    void refresh(const Card& card) override {
        NodeCard::refresh(card);
        showLeft(*this, card.num);
        showDie(card.num);
    }
    void showDie(int number) {
        find<Sprite>(die()->drawn(), res::die)->setPicture("parentparents/redice" + std::to_string(number) + ".png");
    }
    void roll() { die()->play("rolls", false); }

private:
    std::shared_ptr<Figure> die() const { return find<Figure>(root, res::art); }
};

void payOut(LayerCardTable& table, const Happening& h) {
    constexpr Seconds rise = 0.5f, beat = 0.15f; // a card jumps out every other beat
    constexpr float large = 1.5f, small = 1.1f;
    table.toMiddle(h.card, rise, large);
    NodeCard& card = table.card(h.card);
    if (const auto dice = dynamic_cast<NodeCardDice*>(&card)) card.after(rise, [dice] { dice->roll(); });
    Steps steps{wait(h.seconds)};
    for (int left = h.number - 1; left >= 0; left--) {
        steps.push_back(call([&card, left] { showLeft(card, left); }));
        if (left) steps.push_back(sequence({scaleTo(beat, small), scaleTo(beat, large)}));
    }
    card.run(sequence(steps));
}

// Here nobody knows yet how many there will be.
void appear(LayerCardTable& table, const Happening& h) {
    constexpr Seconds known = 1.5f;
    auto& dice = table.card<NodeCardDice>(h.card);
    dice.setVisible(true);
    dice.setScale(0);
    dice.showDie(h.number % 6 + 1);
    showLeft(dice, 0);
    payOut(table, h);
    dice.after(known, [&table, &dice, id = h.card] { dice.refresh(table.rules().card(id)); });
}

void vanish(LayerCardTable& table, const Happening& h) {
    constexpr Seconds gathers = 0.12f, fades = 0.3f;
    table.card(h.card).run(
        sequence({scaleTo(gathers, 1.1f), together({fadeOut(fades), scaleTo(fades, 0.3f)}), removeSelf()}));
}

} // namespace

const CardLook looks::extraStock{
    .cards = {{kind::addStock, makeCard<NodeCardAddStock>}, {kind::dice, makeCard<NodeCardDice>}},
    .events = {{What::paysOut, payOut}, {What::diceRolls, appear}, {What::paidOut, vanish}},
};
