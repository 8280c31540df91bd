// What the farm pass brings to the screens that all features share.
#include "made/names/passes.h"
#include "made/texts/steps.h"
#include "passes/StepIcon.h"
#include "passes/VipOffer.h"
#include "passes/farm_pass/FarmPass.h"
#include "passes/farm_pass/FarmPassScreen.h"

namespace {

engine::NodePtr icon(engine::Node& home) {
    return engine::create<StepIcon>(FarmPass::steps, "level/appr_slot.csb", [&home] { ParentFarmPass::open(home); });
}

bool offerEnd(engine::Node& home) {
    if (!FarmPass::HoorayShow() || !FarmPass::checkShowIdentifierRewards()) return false;
    openPopup<LayerScaryFarmPresent>(home, 1, "LayerClaimFarmPass");
    return true;
}

void paid(const Product&) {
    if (!FarmPass::isVip()) FarmPass::setVip();
}

} // namespace

const Feature farmPass{
    .name = {txt::farm_pass},
    .icons = {{.where = HomeIcon::offer, .turn = 1, .make = icon, .there = FarmPass::HoorayShow}},
    .screens = {{ELayers::rewardPass, ParentFarmPass::open}},
    .offers = {{.turn = 29, .when = HomeOffer::afterLevel, .show = offerEnd}},
    .sales = {{.products = FarmPass::products(),
               .brings = [](const Product& vip) { return lateForVip(FarmPass::steps, vip); },
               .paid = paid,
               .bought = [](engine::Node& scene, const Product&) { thankVip(scene, FarmPass::steps); },
               .offer = res::LayerFarmPassOffer,
               .oneAtATime = true}},
};
