#include "sales/offers/RotatingSale.h"

#include "Young/Clock.h"
#include "Young/Settings.h"
#include "engine/store/Store.h"
#include "sales/offers/RotatingOffers.h"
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

} // namespace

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
