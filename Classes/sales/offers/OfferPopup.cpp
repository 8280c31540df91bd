#include "sales/offers/OfferPopup.h"

#include <algorithm>

#include "made/names/parts.h"
#include "made/names/shell.h"
#include "made/texts/general.h"
#include "player/Rewards.h"
#include "sales/SaleStyle.h"
#include "shell/HomeVisit.h"
#include "shell/Texts.h"
#include "shop/Goods.h"

using namespace engine;

void OfferPopup::openAsked(Node& home) {
    const auto& offer = *std::ranges::find(saleOffers(), HomeVisit::layerToShow, &SaleOffer::screen);
    openPopup<OfferPopup>(home, 0, PartName(offer.name), offer);
}

bool OfferPopup::init(const SaleOffer& offer) {
    if (!Popup::init(offer.layout)) return false;
    title(offer.title);
    fitToTablet(panel);
    if (const auto burst = panel->child(PartName(res::extra))) setTextFloor(find<Text>(burst, res::label), txt::extra);
    if (offer.products.size() == 1)
        fill(panel, offer.products.front());
    else
        for (int number = 1; const Product& product : offer.products)
            fill(find(panel, res::group, series(res::bundle, number++)), product);
    return true;
}

void OfferPopup::fill(const NodePtr& window, const Product& product) {
    setAmount(find(window, res::amount), coinsIn(product.goods));
    for (int place = 1; const Item& extra : product.goods)
        if (extra.item != item::coins) setReward(find(window, res::holder, series(res::part, place++)), extra);
    setPrice(find(window, res::buy_button), product.number);
    onPress(find<Button>(window, res::buy_button), sounds::confirm, [product] { order(product); });
}
