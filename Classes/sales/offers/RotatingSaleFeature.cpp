// What the rotating sale brings to the screens that all features share.
#include "made/names/sales.h"
#include "sales/offers/OfferPopup.h"
#include "sales/offers/RotatingSale.h"

namespace {

bool offerIsThere() {
    SalesRushDime::ManifestReset();
    return SalesRushDime::MotionLeftTime() > 0;
}

std::vector<HomeScreen> screens() {
    std::vector<HomeScreen> all;
    for (const SaleOffer& offer : saleOffers()) all.push_back({offer.screen, OfferPopup::openAsked});
    return all;
}

std::vector<Sale> sales() {
    std::vector<Sale> all;
    for (const SaleOffer& offer : saleOffers()) all.push_back({.products = offer.products, .offer = offer.name});
    return all;
}

} // namespace

const Feature rotatingSale{
    .secondsLeft = SalesRushDime::MotionLeftTime,
    .icons = {{.where = HomeIcon::offer,
               .turn = 3,
               .layout = res::offer_icon,
               .press = [](engine::Node&) { SalesRushDime::openSalesDefer(); },
               .picture = [] { return saleOffers()[size_t(SalesRushDime::getShowToe())].sign; },
               .sways = HomeIcon::never,
               .there = offerIsThere}},
    .screens = screens(),
    .offers = {{.turn = 27,
                .when = HomeOffer::always,
                .show =
                    [](engine::Node&) {
                        const bool due = SalesRushDime::HoorayShow();
                        if (due) SalesRushDime::show();
                        return due;
                    }}},
    .sales = sales(),
};
