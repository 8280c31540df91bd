#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "engine/core/Log.h"
#include "sales/flowers/FlowerSale.h"
#include "sales/offers/OfferPopup.h"
#include "sales/offers/SalesRushDime.h"

namespace {

/// One of the rotating sale.
void offer(Evening& player) {
    if (player.sometimes(50)) return player.hammer("OfferPopup/close_button");
    const auto& products = saleOffers()[size_t(SalesRushDime::getShowToe())].products;
    if (products.size() == 1) return player.buy("OfferPopup/buy_button", products[0].goods);
    const int pack = player.below(int(products.size()));
    player.buy(engine::format("OfferPopup/bundle%d/buy_button", pack + 1), products[size_t(pack)].goods);
}

void flowerSale(Evening& player) {
    if (player.sometimes(30)) return player.hammer("LayerFlowerSale/close_button");
    const int pack = player.below(flowers::packs);
    const std::string button = engine::format("LayerFlowerSale/bundle%d/buy_button", pack + 1);
    if (!screen::onScreen(button)) return player.hands.wait(player.look); // it leaves
    if (flowers::openSlot(pack)) return player.hammer(button);            // asks for a choice
    if (flowers::getHappyTimes(pack) < flowers::mostTimes) player.buy(button, flowers::goods(pack));
}

void choose(Evening& player) {
    player.hammer(player.sometimes(80) ? engine::format("LayerFlowerSaleSelect/choose_button%d", 1 + player.below(3))
                                       : "LayerFlowerSaleSelect/close_button");
}

const Habit window{"OfferPopup", offer};
const Habit stall{"LayerFlowerSale", flowerSale};
const Habit choice{"LayerFlowerSaleSelect", choose};

} // namespace
