// What the piggy bank brings to the screens that all features share.
#include "made/names/piggy.h"
#include "made/texts/piggy.h"
#include "sales/piggy/PiggyBank.h"
#include "sales/piggy/PiggyScreen.h"
#include "sales/piggy/PiggyWinPopup.h"

using namespace piggy;

namespace {

engine::NodePtr fill(const WonLevel&, std::function<void()> goOn) {
    if (!dropped()) return nullptr;
    return engine::create<LayerCommunicationBankMirror>(dropped(), std::move(goOn));
}

} // namespace

const Feature piggyBank{
    .name = {txt::piggy_bank},
    .secondsLeft = MotionLeftTime,
    .icons = {{.where = HomeIcon::offer, .turn = 2, .make = PiggyManmenIcon::make, .there = isThere}},
    .screens = {{ELayers::piggyBank, LayerPetBank::open}},
    .offers = {{.turn = 30,
                .when = HomeOffer::afterLevel,
                .show = openWhenDue<HoorayShow, OdrShowed, LayerPetBank::open>}},
    // A purchase that was never ordered here brings a full one.
    .sales = {{.products = {{product, {{item::coins, fullCoinsCount}}}},
               .paid = paid,
               .bought = LayerParserNobodyOpen::open,
               .offer = res::LayerPiggyBank}},
    .afterLastCard = fill,
    .won = levelWon,
};
