#include "sales/offers/WelcomePackPopup.h"

#include "engine/core/Events.h"
#include "made/names/parts.h"
#include "made/names/sales.h"
#include "made/names/shell.h"
#include "made/texts/features/sales.h"
#include "made/texts/general.h"
#include "made/texts/shop.h"
#include "player/Rewards.h"
#include "sales/SaleStyle.h"
#include "shell/Parts.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shop/CoinSales.h"
#include "shop/Goods.h"
#include "shop/ShopPopup.h"

using namespace engine;

namespace {

void open(Node& home) {
    openPopup<TigerWelcomePack>(home, 0, res::LayerWelcomePack);
}

bool offer(Node& home) {
    constexpr int leastLevel = 10;
    if (parts().level() < leastLevel || !TigerWelcomePack::HoorayShow()) return false;
    open(home);
    return true;
}

} // namespace

const Feature welcomePackFeature{
    .screens = {{ELayers::welcomePack, open}},
    .offers = {{.turn = 0, .when = HomeOffer::first, .show = offer}},
};

bool TigerWelcomePack::HoorayShow() {
    constexpr int lastLevelWithout = 7;
    return welcomePack() == WelcomePack::unknown && parts().level() > lastLevelWithout;
}

bool TigerWelcomePack::init() {
    if (!Popup::init("eulerian/decay/meth_insect.csb", {.endsVisit = true})) return false;
    fitToTablet(panel);
    title(txt::welcome_pack);
    const Product& pack = coinSales()[2].products.front();
    setAmount(find(panel, res::amount), coinsIn(pack.goods));
    setReward(find(panel, res::holder, series(res::part, 1)), pack.goods[1]);
    setTextFloor(text(res::note), txt::only_once);
    setTextFloor(text(res::extra, res::label), txt::extra);
    label(res::buy_button, txt::sales::have_a_look);
    setPrice(find(panel, res::buy_button, res::price), pack.number);
    onPress(res::buy_button, sounds::confirm, [this] {
        LayerStoreCoins::showWelcomePack = true;
        close([] { events::post("show_coins_store"); });
    });
    return true;
}
