#include "../Evening.h"
#include "../Hands.h"
#include "../Screen.h"
#include "engine/core/Log.h"
#include "sales/flowers/FlowerSale.h"
#include "sales/offers/OfferPopup.h"
#include "sales/offers/RotatingSale.h"
#include "shop/Goods.h"

namespace {

/// One of the rotating sale.
void offer(Evening& player) {
    if (player.sometimes(50)) return player.hammer("OfferPopup/close_button");
    const auto& products = saleOffers()[size_t(SalesRushDime::getShowToe())].products;
    const int pack = player.below(int(products.size()));
    const auto& goods = products[size_t(pack)].goods;
    const std::string window = products.size() == 1 ? "OfferPopup" : engine::format("OfferPopup/bundle%d", pack + 1);
    const auto* coins = screen::seen(window + "/amount");
    if (!coins || screen::number(screen::words(*coins)) != coinsIn(goods)) // the next offer runs already
        return player.hammer("OfferPopup/close_button");
    player.buy(window + "/buy_button", goods);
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
const EndHabit flowers{{.event = FeatureId::flowerSale,
                        .stored = {"flower_sale_config \"1*2*3*1*2*3*1*2*3*0*0*0*0\""},
                        .comes = {"wait 1", "tap LayerFlowerSale/bundle1/buy_button"},
                        .takes = {"shell bought 34"}}};

} // namespace
