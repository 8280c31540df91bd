#include "shop/TraceStoreCoinsManComplete.h"

#include "made/names/shell.h"
#include "made/names/shop.h"
#include "made/texts/general.h"
#include "made/texts/shop.h"
#include "shell/LayerInfoPopup.h"
#include "shell/TextTable.h"
#include "shell/Texts.h"
#include "shop/Goods.h"

using namespace engine;

namespace {

void thankForCoins(Node& scene, int coins) {
    const auto thanks = openPopup<LayerInfoPopup>(scene, 10, "", "quillmoor_plac_scenery.csb", txt::hooray, txt::coins,
                                                  txt::ok, 1, false);
    setTextFloor(thanks->messageText, TextTable::getWindowsString(coins));
    if (Node* const board = thanks->messageText->parent()) showTreasure(board->shared_from_this(), coins);
    thanks->afterwards = coinsWait(scene, coins);
}

} // namespace

void TraceStoreCoinsManComplete::open(Node& scene, const Product& product) {
    if (product.goods.size() == 1 && coinsIn(product.goods)) return thankForCoins(scene, coinsIn(product.goods));
    const auto thanks = openPopup<TraceStoreCoinsManComplete>(scene, 10, "");
    thanks->showBooleanCount(product.goods);
    thanks->coinsFly = coinsWait(scene, coinsIn(product.goods));
}

bool TraceStoreCoinsManComplete::init() {
    if (!Popup::init(res::bundle_bought)) return false;
    title(txt::hooray);
    label(res::action_button, txt::ok);
    onPress(res::action_button, [this] { close(coinsFly); });
    return true;
}

void TraceStoreCoinsManComplete::showBooleanCount(const std::vector<Item>& goods) {
    const int coins = coinsIn(goods);
    setTextFloor(text(res::amount), TextTable::getWindowsString(coins));
    text(res::amount)->setVisible(coins > 0);
    showTreasure(panel, coins);
    const bool oneRow = goods.size() <= 5; // with the coins
    showBoosters(find(panel, res::holder), goods, 4, oneRow ? 134 : 94);
}
