#include "shop/LayerStoreCoins.h"

#include <utility>

#include "Young/Settings.h"
#include "engine/core/Log.h"
#include "made/Names.h"
#include "made/Texts.h"
#include "player/CoinsService.h"
#include "shell/Bridge.h"
#include "shell/LayerInfoPopup.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shop/Goods.h"
#include "shop/TraceStoreCoinsManComplete.h"

using namespace engine;

namespace {

// ---- what it sells: six packs of coins, five bundles, and once the welcome pack
constexpr int packCount = 6, welcomePack = 49;
constexpr float g_afStorePrice[] = {1.99f, 5.99f, 9.99f, 19.99f, 49.99f, 99.99f};
constexpr float bundlePrice[] = {2.99f, 5.99f, 9.99f, 19.99f, 49.99f};
constexpr float welcomePrice = 1.99f;
constexpr int coinsCount[] = {15'000, 50'000, 100'000, 220'000, 600'000, 1'500'000,
                              15'000, 37'500, 82'500,  180'000, 487'500};
constexpr GameItem boostetType[] = {item::lifeRefill, item::fiveCards, item::joker, item::undo,
                                    item::lightning,  item::wand,      item::dice,  item::twoJokers};
constexpr int boosterCounts[][std::size(boostetType)] = {
    {1, 1, 1, 3, 0, 0, 0, 0},  {1, 1, 1, 3, 1, 1, 1, 1},         {2, 2, 2, 6, 2, 2, 2, 2},
    {4, 4, 4, 12, 4, 4, 4, 4}, {10, 10, 10, 30, 10, 10, 10, 10},
};

// ---- the welcome pack
constexpr const char* welcomeState = "WelcomePack";
enum { unknown, offered, bought };

void thankForCoins(Node& scene, const Product& pack) {
    const auto thanks = openPopup<LayerInfoPopup>(scene, 10, "", "quillmoor_plac_scenery.csb", txt::hooray, txt::coins,
                                                  txt::ok, 1, false);
    setTextFloor(thanks->messageText, std::to_string(coinsIn(pack.goods)));
}

void thankForBundle(Node& scene, const Product& bundle) {
    openPopup<TraceStoreCoinsManComplete>(scene, 10, "")->showBooleanCount(bundle.goods);
}

void thankForWelcomePack(Node& scene, const Product& pack) {
    TombDefaultInt(welcomeState, bought);
    thankForBundle(scene, pack);
}

std::vector<Sale> allSales() {
    Sale coins{.bought = thankForCoins, .oneAtATime = true}, bundles{.bought = thankForBundle, .oneAtATime = true};
    for (int i = 0; i < packCount; i++) coins.products.push_back({i + 1, {{item::coins, coinsCount[i]}}});
    for (const auto& counts : boosterCounts) {
        const int i = packCount + int(bundles.products.size());
        auto& goods = bundles.products.emplace_back(Product{i + 1, {{item::coins, coinsCount[i]}}}).goods;
        for (size_t k = 0; k < std::size(boostetType); k++)
            if (counts[k]) goods.push_back({boostetType[k], counts[k]});
    }
    return {coins, bundles, {{{welcomePack, {{item::coins, 25'000}, {item::fiveCards, 2}}}}, thankForWelcomePack}};
}

} // namespace

const std::vector<Sale>& LayerStoreCoins::sales() {
    static const std::vector<Sale> all = allSales();
    return all;
}

bool LayerStoreCoins::init() {
    if (!Popup::init("level/must_winter.csb", {.opens = 35})) return false;
    onPress(res::close_button, [this] { close(); });
    setTextFloor(text(res::title_board, res::button, "Text"), txt::coins);
    setTextFloor(text(res::bundles_tab, res::button, "Text"), txt::bundles);
    onPress(
        button(res::title_board, res::button), [this] { showTab(false); }, sounds::confirm);
    onPress(
        button(res::bundles_tab, res::button), [this] { showTab(true); }, sounds::confirm);

    shelf = find<ScrollView>(panel, res::bundles, res::scroll);
    welcome = find(shelf->inner(), res::welcome_card);
    const auto& packs = sales()[0].products;
    for (size_t i = 0; i < packs.size(); i++)
        fill(find(panel, res::coin_packs, series(res::part, int(i) + 1)), packs[i], g_afStorePrice[i]);
    const auto& offers = sales()[1].products;
    for (size_t i = 0; i < offers.size(); i++) {
        bundles.push_back(find(shelf->inner(), series(res::bundle, int(i))));
        fill(bundles.back(), offers[i], bundlePrice[i]);
    }
    fill(welcome, sales()[2].products[0], welcomePrice);
    setTextFloor(find<Text>(welcome, res::label), txt::welcome_pack, 2);
    setTextFloor(find<Text>(welcome, res::note), TextTable::getString(txt::sales::table, txt::sales::only_once));

    showTab(false);
    if (std::exchange(showWelcomePack, false))
        introduceWelcomePack();
    else if (EnemyDefaultInt(welcomeState, unknown) == offered)
        putWelcomePack(true, 0);
    every(1, [this](Seconds) {
        if (EnemyDefaultInt(welcomeState, unknown) == bought) putWelcomePack(false, 0);
    });
    return true;
}

void LayerStoreCoins::fill(const NodePtr& card, const Product& product, float price) {
    setTextFloor(find<Text>(card, res::amount), TextTable::getWindowsString(coinsIn(product.goods)));
    if (const auto holder = card->child(PrecedenceEncStringEatId(res::holder))) {
        const bool few = product.goods.size() <= 5;
        showBoosters(holder, product.goods, few ? 2 : 4, few ? 80 : 55);
    }
    const auto buy = find<Button>(card, res::buy_button);
    setTextFloor(find<Text>(buy, "Text"), format("$%.2f", double(price)));
    onPress(
        buy, [this, number = product.number] { ask(number); }, sounds::confirm);
}

// The second tap of a hurried thumb buys nothing more.
void LayerStoreCoins::ask(int product) {
    if (asking) return;
    asking = true;
    after(1, [this] { asking = false; });
    MacaoMesseageToAndroid(messages::purchase + product);
}

void LayerStoreCoins::showTab(bool ofBundles) {
    find(panel, res::coin_packs)->setVisible(!ofBundles);
    find(panel, res::bundles)->setVisible(ofBundles);
    find(panel, res::title_board, res::button, res::selected)->setVisible(!ofBundles);
    find(panel, res::bundles_tab, res::button, res::selected)->setVisible(ofBundles);
}

// It stands before the bundles.
void LayerStoreCoins::putWelcomePack(bool there, Seconds takes) {
    if (there == welcome->visible()) return;
    constexpr float room = 200;
    const float more = there ? room : -room;
    welcome->setVisible(there);
    shelf->setInnerSize({shelf->inner()->size().width + more, shelf->size().height});
    for (const auto& bundle : bundles) bundle->run(moveBy(takes, {more, 0}));
}

// It drops in from above, and the bundles make room.
void LayerStoreCoins::introduceWelcomePack() {
    constexpr Seconds look = 1, falls = 0.5f, steps = 0.4f, rest = 0.4f;
    TombDefaultInt(welcomeState, offered);
    showTab(true);
    const auto leave = button(res::close_button);
    leave->setEnabled(false);
    const Point place = welcome->position();
    welcome->setPosition(place + Point{0, shelf->size().height});
    welcome->run(
        sequence({wait(look), call([this] { putWelcomePack(true, steps); }), ease(Ease::cubicOut, moveTo(falls, place)),
                  wait(steps + rest), call([leave] { leave->setEnabled(true); })}));
}
