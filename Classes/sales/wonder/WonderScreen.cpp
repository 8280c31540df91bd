#include "sales/wonder/WonderScreen.h"

#include "events/RewardShow.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/names/wonder.h"
#include "player/Rewards.h"
#include "sales/SaleStyle.h"
#include "sales/wonder/WonderDeals.h"
#include "shell/VisibleSize.h"

using namespace engine;

namespace {

constexpr Seconds hops = 0.8f, looks = 0.5f; // what was taken, in the middle of the screen

/// One, two or four things; each number has places of its own.
NodePtr placesOf(const NodePtr& card, size_t count) {
    return find(card, "Node" + std::to_string(count));
}

void show(const NodePtr& card, const wonder::Deal& deal, int behind) {
    constexpr int readable = 5; // so many cards are near enough for an amount and a price
    const std::string colour = deal.product ? "paid" : "free";
    find<Sprite>(card, res::picture)->setPicture("wonder/" + (behind ? colour : "open") + ".png");
    const auto plate = find<Sprite>(card, res::price);
    plate->setVisible(behind > 0 && behind < readable);
    plate->setPicture("wonder/price_" + colour + ".png");
    setPrice(plate, deal.product);
    for (const size_t count : {1, 2, 4}) placesOf(card, count)->setVisible(count == deal.goods.size());
    const auto places = placesOf(card, deal.goods.size());
    for (size_t i = 0; i < deal.goods.size(); i++) {
        const auto part = find(places, series(res::part, int(i) + 1));
        setReward(part, deal.goods[i]);
        find(part, res::badge)->setVisible(!behind || (deal.goods.size() == 1 && behind < readable));
    }
}

} // namespace

void LayerWonderSoftware::open(Node& home) {
    openPopup<LayerWonderSoftware>(home, 0, res::LayerWonderDeals);
}

bool LayerWonderSoftware::init() {
    constexpr float panda = 190; // its room
    if (!EventLayer::init(wonderDeals, res::wonder_deals)) return false;
    const auto group = find(panel, res::group);
    if (isNarrow()) {
        find(panel, res::art)->setVisible(false);
        group->setPosition(group->position() - Point{panda, 0});
    }
    for (int i = 0; i < seen; i++) {
        const auto card = find(group, series(res::part, i + 1));
        cards[size_t(i)] = {card, card->position(), card->scale().x};
    }
    onPress(find<Button>(group, res::buy_button), sounds::confirm, [this] { press(); });
    on(wonder::changed, [this] { moveManNext(); });
    updateHealthily();
    return true;
}

void LayerWonderSoftware::updateHealthily() {
    for (int i = 0; i < seen; i++) {
        const auto& [card, place, scale] = cards[size_t(i)];
        card->stopActions();
        card->setPosition(place);
        card->setScale(scale);
        card->setOpacity(255);
        show(card, wonder::deal(wonder::first() + i), i);
    }
    setPrice(find(panel, res::group, res::buy_button), wonder::deal(wonder::first()).product);
}

void LayerWonderSoftware::press() {
    const auto goods = wonder::take();
    goods.empty() ? wonder::buy() : showTaken(*parent(), goods, cards[0].node->worldPosition(), hops, looks);
}

/// The taken one leaves, and the others come a step nearer.
void LayerWonderSoftware::moveManNext() {
    constexpr Seconds later = hops + looks, leaves = 0.25f, comes = 0.45f, apart = 0.03f;
    cards[0].node->run(sequence({wait(later), together({fadeTo(leaves, 0), scaleTo(leaves, cards[0].scale * 0.8f)})}));
    for (int i = 1; i < seen; i++) {
        const Card &card = cards[size_t(i)], &nearer = cards[size_t(i - 1)];
        card.node->run(sequence({wait(later + leaves / 2 + apart * float(i)),
                                 together({ease(Ease::sineInOut, moveTo(comes, nearer.place)),
                                           ease(Ease::sineInOut, scaleTo(comes, nearer.scale))})}));
    }
    const Seconds all = later + leaves / 2 + apart * seen + comes;
    tell(all, [this] {
        playSoundHelp("wonder_deal_unlock");
        updateHealthily();
        const float full = cards[0].scale;
        cards[0].node->run(sequence({scaleTo(0.1f, full * 1.08f), scaleTo(0.15f, full)}));
    });
}
