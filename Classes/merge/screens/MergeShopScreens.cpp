#include "merge/screens/MergeShopScreens.h"

#include "engine/core/Log.h"
#include "guide/Guide.h"
#include "made/names/events.h"
#include "made/names/merge.h"
#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/features/merge.h"
#include "made/texts/merge_board.h"
#include "merge/Merge.h"
#include "merge/rules/MergeChests.h"
#include "merge/rules/MergeConfig.h"
#include "merge/screens/ItemInfoPopup.h"
#include "merge/screens/SelectedItemBar.h"
#include "player/Rewards.h"
#include "player/ShownLater.h"
#include "shell/Amounts.h"
#include "shell/Purchases.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"

using namespace engine;
using namespace merge;

namespace {

constexpr int offers = 8; // in the market

/// What was bought in the market waits for room on the board.
class LayerHappyRubyMarketCasting : public Popup {
public:
    using Popup::init;
    bool init(MergeItemData item) {
        if (!Popup::init(res::merge_got)) return false;
        title(txt::merge_bought);
        label(res::action_button, txt::merge::ok);
        image(res::picture)->setPicture(picture(item));
        onPress(res::action_button, [this] { close(); });
        return true;
    }
};

/// The big chest, the great one, and the great one at today's price.
const Product& chestForMoney(int which) {
    return mergeBoard.sales[0].products[size_t(which)];
}

const GuideProgress marketLesson{market::lesson, market::setLesson};
constexpr GuideStep firstIsFree{
    .text = txt::merge::guide_ruby_market, .textY = 200, .hand = {0, 80}, .reach = anywhere};
constexpr GuideStep comeAgain{
    .text = txt::merge::guide_ruby_market_again, .textY = 200, .hand = {0, 80}, .reach = anywhere};

} // namespace

void MergeCoinStore::open(Node& over) {
    openPopup<MergeCoinStore>(over, 0, "LayerMergeCoinStore");
}

bool MergeCoinStore::init(bool rubies) {
    if (!MergeRoom::init(rubies ? res::merge_ruby_shop : res::merge_coin_shop, txt::merge::shop)) return false;
    if (!rubies) setTextFloor(text(res::message), txt::merge::shop_help);
    bindChests();
    everySecond([this] { showOffer(); });
    return true;
}

NodePtr MergeCoinStore::chest(int which) const {
    return find(panel, res::holder, format("chest%d", which));
}

void MergeCoinStore::bindChests() {
    for (int i = 0; i < 3; i++) {
        setTextFloor(find<Text>(chest(i), "Text"), txt::merge_chest_small + i, 2);
        find<Sprite>(chest(i), "chest")->setPicture(format("merge/chest_%d.png", i));
        const bool forCoins = i == 0;
        const auto comesTo = forCoins ? find(chest(i), res::held) : find(chest(i), "chest");
        showsWhere(comesTo, GameItem(item::mergeChest + i));
        find(chest(i), res::amount)->setVisible(!forCoins);
        find(chest(i), res::buy_button)->setVisible(!forCoins);
        find(chest(i), res::action_button)->setVisible(forCoins);
        if (!forCoins) setAmount(find(chest(i), res::amount), chestForMoney(i - 1).goods[0].count);
    }
    float small = 1; // all three say it in letters of one size
    for (int i = 0; i < 3; i++) small = std::min(small, find(chest(i), "Text")->scale().x);
    for (int i = 0; i < 3; i++) find(chest(i), "Text")->setScale(small);
    const auto held = [this] {
        const int there = ShownLater::landed(chests::count(0), chests::changed);
        setTextFloor(find<Text>(chest(0), res::held, "Text"), "x" + std::to_string(there));
    };
    find(chest(0), res::held)->setVisible(true);
    held();
    on(chests::changed, held);
    const auto way = find<Button>(chest(0), res::action_button);
    setTextFloor(find<Text>(way, "Text"), TextTable::getWindowsString(market::chestPrice));
    onPress(way, sounds::confirm, [this] {
        if (!market::buyChest()) return;
        Thumb::mayGoOn();
        flyToPurse(*this, find(chest(0), "chest"), {item::mergeChest, 1});
    });
    const int big = chestForMoney(0).number;
    setPrice(find(chest(1), res::buy_button), big);
    onPress(find<Button>(chest(1), res::buy_button), sounds::confirm, [big] { order({big}); });
    onPress(find<Button>(chest(2), res::buy_button), sounds::confirm, [this] { order({great}); });
}

/// The greatest chest costs less for a day.
void MergeCoinStore::showOffer() {
    const int left = market::offerSecondsLeft();
    const int now = chestForMoney(left ? 2 : 1).number;
    const auto card = chest(2);
    for (const PartName& part : {PartName("offer_sign"), PartName(res::countdown)})
        find(card, part)->setVisible(left > 0);
    setTextFloor(find<Text>(card, "offer_sign", "Text"), txt::merge::today_only);
    if (left) setTimeLeft(find(card, res::countdown), left);
    if (now == great) return;
    great = now;
    setPrice(find(card, res::buy_button), great);
}

// ---- Rubies

void MergeStore::open(Node& over) {
    openPopup<MergeStore>(over, 0, "LayerMergeStore");
}

bool MergeStore::init() {
    if (!MergeCoinStore::init(true)) return false;
    for (int i = 0; const Product& pack : mergeBoard.sales[1].products) {
        const auto way = find<Button>(panel, format("pack%d", i++), res::buy_button);
        setPrice(way, pack.number);
        onPress(way, sounds::confirm, [number = pack.number] { order({number}); });
    }
    const auto held = find(panel, res::held);
    showsWhere(held, item::ruby);
    const auto show = [held] {
        setAmount(held, ShownLater::landed(MergeConfig::rubies(), MergeConfig::rubiesChanged));
    };
    show();
    on(MergeConfig::rubiesChanged, show);
    return true;
}

// ---- Single things

void RubyMarket::open(Node& over) {
    openPopup<RubyMarket>(over, 0, "LayerMergeRubyMarket");
}

bool RubyMarket::init() {
    if (!MergeRoom::init(res::merge_market, txt::merge::shop)) return false;
    for (int i = 0; i < offers; i++) {
        const auto card = find(panel, format("offer%d", i));
        onPay(find<Button>(card, res::buy_button), [this, i] { return buy(i); });
        onPress(find<Button>(card, "info_button"),
                [this, i] { ItemInfoPopup::open(*parent(), market::offers()[size_t(i)].item); });
    }
    const auto renew = button(res::refresh_button);
    setTextFloor(find<Text>(renew, "Text"), txt::merge::new_items);
    setAmount(find(renew, res::price), market::renewPrice);
    onPay(renew, [this] {
        const bool paid = market::renew();
        updateHealthily();
        return paid;
    });
    on(MergeConfig::rubiesChanged, [this] { updateHealthily(); });
    everySecond([this] { updateHealthily(); });
    after(0.6f, [this] { teach(); });
    return true;
}

void RubyMarket::teach() {
    if (!LayerGuide::instance) return;
    const auto next = [this] {
        LayerGuide::instance->tryShow(marketLesson, 1, comeAgain, {find(panel, res::countdown)}, [] {});
    };
    LayerGuide::instance->tryShow(marketLesson, 0, firstIsFree, {find(panel, "offer0")}, next);
}

void RubyMarket::updateHealthily() {
    const auto all = market::offers();
    for (int i = 0; i < offers; i++) {
        find(panel, format("offer%d", i))->setVisible(i < int(all.size()));
        if (i < int(all.size())) show(find(panel, format("offer%d", i)), all[size_t(i)]);
    }
    setAmount(find(panel, res::held), MergeConfig::rubies());
    setTimeLeft(find(panel, res::countdown), market::secondsLeft());
}

void RubyMarket::show(const NodePtr& card, const market::Offer& offer) const {
    const bool free = offer.currency == market::Currency::free;
    setTextFloor(find<Text>(card, "Text"), SelectedItemBar::nameOf(offer.item));
    find<Sprite>(card, res::picture)->setPicture(picture(offer.item));
    setTextFloor(find<Text>(card, res::message),
                 offer.left ? Sentence{txt::merge::left, offer.left} : txt::merge::sold_out);
    find(card, "sale")->setVisible(offer.left && offer.percent);
    setTextFloor(find<Text>(card, "sale", "Text"), "-" + inPercent(100 - offer.percent));
    const auto way = find<Button>(card, res::buy_button);
    way->setUsable(offer.left);
    find(way, res::picture)->setVisible(!free);
    find<Sprite>(way, res::picture)
        ->setPicture(offer.currency == market::Currency::coins ? "ui/coin.png" : "items/ruby.png");
    setTextFloor(find<Text>(way, "Text"),
                 free ? getStringById(txt::merge::free) : TextTable::getWindowsString(offer.price()));
}

bool RubyMarket::buy(int which) {
    const MergeItemData item = market::offers()[size_t(which)].item;
    if (!market::buy(which)) return false;
    updateHealthily();
    openPopup<LayerHappyRubyMarketCasting>(*parent(), 1, "LayerMergeRubyMarketComplete", item);
    return true;
}
