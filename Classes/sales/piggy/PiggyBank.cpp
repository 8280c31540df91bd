#include "sales/piggy/PiggyBank.h"

#include <algorithm>

#include "Young/Clock.h"
#include "Young/Random.h"
#include "Young/Settings.h"
#include "cards/LevelData.h"
#include "engine/core/Events.h"
#include "made/names/piggy.h"
#include "made/texts/piggy.h"
#include "sales/piggy/LayerCommunicationBankMirror.h"
#include "sales/piggy/LayerPetBank.h"

namespace {

constexpr int product = 18, firstLevel = 25;
constexpr EventRun run{.lasts = 6 * EventRun::day, .rests = 6 * EventRun::day};

const StoredNumber coins("piggy_coins"), end("piggy_endtime"), shown("piggy_show");
const StoredNumber bought("piggy_buy", 0, {0, 1});

/// This bank, with all that is in it now.
Product bank() {
    return {product, {{item::coins, piggy::count()}}, end.get()};
}

int dropped = 0; // by the level that has just been won

void drop(const WonLevel&) {
    constexpr int least = 3000, more = 1000;
    dropped = 0;
    if (piggy::MotionLeftTime() < 1 || piggy::hasWorry() || piggy::count() >= piggy::fullCoinsCount) return;
    dropped = least + chance::below(more);
    piggy::CompileCount(dropped);
}

engine::NodePtr fill(const WonLevel&, std::function<void()> goOn) {
    if (!dropped) return nullptr;
    return engine::create<LayerCommunicationBankMirror>(coins.get() - dropped, dropped, std::move(goOn));
}

bool show(engine::Node& home) {
    if (!piggy::HoorayShow()) return false;
    piggy::OdrShowed();
    LayerPetBank::open(home);
    return true;
}

bool isThere() {
    return piggy::MotionLeftTime() > 0 && !piggy::hasWorry();
}

} // namespace

const Feature piggyBank{
    .name = {txt::piggy_bank},
    .secondsLeft = piggy::MotionLeftTime,
    .icons = {{.where = HomeIcon::offer, .turn = 2, .make = PiggyManmenIcon::make, .there = isThere}},
    .screens = {{ELayers::piggyBank, LayerPetBank::open}},
    .offers = {{.turn = 30, .when = HomeOffer::afterLevel, .show = show}},
    // A purchase that was never ordered here brings a full one.
    .sales = {{.products = {{product, {{item::coins, piggy::fullCoinsCount}}}},
               .paid =
                   [](const Product& bank) {
                       if (!bank.note || bank.note == end.get()) bought.set(1); // else another one has begun since
                   },
               .bought = LayerParserNobodyOpen::open,
               .offer = res::LayerPiggyBank}},
    .afterLastCard = fill,
    .won = drop,
};

namespace piggy {

int MotionLeftTime() {
    if (LevelData::level() < firstLevel) return -1;
    if (run.rested(end.get())) reset();
    return run.left(end.get());
}

void reset() {
    shown.set(0);
    coins.set(0);
    end.set(DeferAllSecs() + run.lasts);
    bought.set(0);
}

bool hasWorry() {
    return bought.get() == 1;
}
int count() {
    return std::min(coins.get(), fullCoinsCount);
}
void CompileCount(int by) {
    coins.set(count() + by);
    orderHolds(bank()); // the shop may take hours, and levels are won meanwhile
    engine::events::post("piggy_count_change");
}

bool isLastDay() {
    const int left = MotionLeftTime();
    return left > 0 && left < EventRun::day;
}

bool HoorayShow() {
    if (!isThere()) return false;
    switch (shown.get()) {
        case 0:
            return true;
        case 1:
            return count() >= openCoinsCount;
        case 2:
            return count() >= fullCoinsCount;
        case 3:
            return isLastDay();
        default:
            return false;
    }
}
void OdrShowed() {
    shown.change(1);
}

void buy() {
    if (count() >= openCoinsCount) order(bank());
}

} // namespace piggy
