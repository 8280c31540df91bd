#include "shop/ShopPopup.h"

#include <utility>

#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/names/shop.h"
#include "made/texts/general.h"
#include "made/texts/shop.h"
#include "player/Rewards.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shop/CoinSales.h"
#include "shop/Goods.h"

using namespace engine;

namespace {
constexpr float itsRoom = 200; // the welcome pack's
}

bool LayerStoreCoins::init() {
    // Who has followed the welcome pack here is shown no other offer when they leave.
    if (!Popup::init("level/must_winter.csb", {.endsVisit = showWelcomePack})) return false;
    setTextFloor(text(res::title_board, res::button, "Text"), txt::coins);
    setTextFloor(text(res::bundles_tab, res::button, "Text"), txt::bundles);
    onPress(button(res::title_board, res::button), sounds::confirm, [this] { showTab(false); });
    onPress(button(res::bundles_tab, res::button), sounds::confirm, [this] { showTab(true); });

    fillTabs();
    showTab(false);
    if (std::exchange(showWelcomePack, false))
        introduceWelcomePack();
    else if (welcomePack() == WelcomePack::offered)
        putWelcomePack(true);
    every(1, [this](Seconds) {
        if (welcomePack() == WelcomePack::bought) putWelcomePack(false);
    });
    return true;
}

void LayerStoreCoins::fillTabs() {
    shelf = find<ScrollView>(panel, res::bundles, res::scroll);
    welcome = find(shelf->inner(), res::welcome_card);
    const Sale &coins = coinSales()[0], &withBoosters = coinSales()[1], &once = coinSales()[2];
    for (int number = 1; const Product& pack : coins.products)
        fill(find(panel, res::coin_packs, series(res::part, number++)), pack);
    for (const Product& bundle : withBoosters.products) {
        bundles.push_back(find(shelf->inner(), series(res::bundle, int(bundles.size()))));
        fill(bundles.back(), bundle);
    }
    fill(welcome, once.products.front());
    setTextFloor(find<Text>(welcome, res::label), txt::welcome_pack, 2);
    setTextFloor(find<Text>(welcome, res::note), txt::only_once);
}

void LayerStoreCoins::fill(const NodePtr& card, const Product& product) {
    setTextFloor(find<Text>(card, res::amount), TextTable::getWindowsString(coinsIn(product.goods)));
    if (const auto holder = card->child(PartName(res::holder))) {
        const bool few = product.goods.size() <= 5;
        showBoosters(holder, product.goods, few ? 2 : 4, few ? 88 : 76);
    }
    const auto buy = find<Button>(card, res::buy_button);
    setPrice(buy, product.number);
    onPress(buy, sounds::confirm, [product] { order(product); });
}

void LayerStoreCoins::showTab(bool ofBundles) {
    find(panel, res::coin_packs)->setVisible(!ofBundles);
    find(panel, res::bundles)->setVisible(ofBundles);
    constexpr float behind = 0.93f, pale = 0.7f;
    for (const int tab : {res::title_board, res::bundles_tab}) {
        const bool chosen = ofBundles == (tab == res::bundles_tab);
        const auto shown = find(panel, tab, res::button);
        find(shown, res::selected)->setVisible(chosen);
        find(shown, "Text")->setOpacity(chosen ? 255 : uint8_t(255 * pale));
        find(panel, tab)->setScale(chosen ? 1 : behind);
    }
}

// It stands before the bundles.
void LayerStoreCoins::putWelcomePack(bool there) {
    if (there == welcome->visible()) return;
    welcome->setVisible(there);
    makeRoom(there ? itsRoom : -itsRoom, 0);
}

void LayerStoreCoins::makeRoom(float more, Seconds takes) {
    shelf->setInnerSize({shelf->inner()->size().width + more, shelf->size().height});
    for (const auto& bundle : bundles) bundle->run(moveBy(takes, {more, 0}));
}

// It drops in from above, and then the bundles make room.
void LayerStoreCoins::introduceWelcomePack() {
    constexpr Seconds look = 1, falls = 0.5f, steps = 0.4f, rest = 0.4f;
    setWelcomePack(WelcomePack::offered);
    showTab(true);
    const Point place = welcome->position();
    welcome->setPosition(place + Point{0, shelf->size().height});
    const auto lands = [this] {
        makeRoom(itsRoom, steps);
        Thumb::lookAnew(); // where a tap has hurried that, another bundle lies under the thumb
    };
    welcome->run(sequence({wait(look), show(), moveTo(falls, place), call(lands)}));
    tell(look + falls + steps + rest);
}
