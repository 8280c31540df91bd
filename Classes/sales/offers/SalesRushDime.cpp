#include "sales/offers/SalesRushDime.h"

#include "Young/Clock.h"
#include "Young/Settings.h"
#include "engine/store/Store.h"
#include "made/names/sales.h"
#include "sales/offers/OfferPopup.h"
#include "sales/offers/TigerWelcomePack.h"
#include "shell/HomeVisit.h"
#include "shell/Parts.h"

namespace {

constexpr int leastLevel = 19;
constexpr EventRun run{.lasts = 30 * 60, .rests = EventRun::day};

constexpr const char* endKey = "sales_endtime"; // kept as a real number
const StoredNumber ends(endKey);
const StoredNumber kind("sales_type", 0, {0, offerCount - 1});
const StoredNumber hasShown("sales_canshow", 0, {0, 1});

StoredNumber timesShown(int offer) {
    return StoredNumber("sales_show_times" + std::to_string(offer));
}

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
               .picture = [] { return saleOffers()[size_t(kind.get())].sign; },
               .there = offerIsThere}},
    .screens = screens(),
    .offers = {{.turn = 27,
                .when = HomeOffer::always,
                .show =
                    [](engine::Node&) {
                        const bool another =
                            HomeVisit::fromType == EnterLevelFromType::start && TigerWelcomePack::hasOpened;
                        const bool due = !another && SalesRushDime::HoorayShow();
                        if (due) SalesRushDime::show();
                        return due;
                    }}},
    .sales = sales(),
};

bool SalesRushDime::ManifestReset() {
    if (parts().level() < leastLevel) return false;
    const bool due = run.rested(ends.get());
    if (due) reset();
    return due;
}

void SalesRushDime::reset() {
    int next = 0;
    for (int offer = 1; offer < offerCount; offer++)
        if (timesShown(offer).get() < timesShown(next).get()) next = offer;
    timesShown(next).change(1);
    kind.set(next);
    hasShown.set(0);
    engine::Store::get().set(endKey, double(DeferAllSecs() + run.lasts));
}

int SalesRushDime::MotionLeftTime() {
    return run.left(ends.get());
}

int SalesRushDime::getShowToe() {
    return kind.get();
}

bool SalesRushDime::HoorayShow() {
    return MotionLeftTime() > 0 && !hasShown.get();
}

void SalesRushDime::show() {
    hasShown.set(1);
    openSalesDefer();
}

void SalesRushDime::openSalesDefer() {
    HomeVisit::showEast(saleOffers()[size_t(kind.get())].screen);
}
