// What the monthly quest brings to the screens that all features share.
#include "guide/Guide.h"
#include "made/names/passes.h"
#include "made/texts/steps.h"
#include "passes/StepIcon.h"
#include "passes/VipOffer.h"
#include "passes/month/MonthScreen.h"
#include "passes/month/MonthlyQuest.h"

namespace {

engine::NodePtr icon(engine::Node& home) {
    MonthlyQuest::turnLeaf();
    return engine::create<StepIcon>(MonthlyQuest::steps, "level/appr_range.csb",
                                    [&home] { BetterMonthlyQuest::open(home); });
}

bool teachIcon(const engine::NodePtr& tile) {
    constexpr GuideStep step{.text = txt::guide_month};
    return LayerGuide::instance->tryShow(storedUnder("monthly_guide"), 0, step, {tile});
}

std::vector<Item> brings(const Product& vip) {
    MonthlyQuest::turnLeaf();
    return lateForVip(MonthlyQuest::steps, vip);
}

} // namespace

const Feature monthlyQuest{
    .secondsLeft = MonthlyQuest::MotionLeftTime,
    .icons = {{.where = HomeIcon::place,
               .turn = 6,
               .make = icon,
               .there = MonthlyQuest::HoorayShow,
               .teach = teachIcon,
               .teachTurn = 12}},
    .screens = {{ELayers::monthlyQuest, BetterMonthlyQuest::open}},
    .sales = {{.products = {{MonthlyQuest::product}},
               .brings = brings,
               .paid = [](const Product&) { MonthlyQuest::setVip(); },
               .bought = [](engine::Node& scene, const Product&) { thankVip(scene, MonthlyQuest::steps); },
               .offer = res::LayerMonthlyQuestOffer}},
    .won = [](const WonLevel& level) { MonthlyQuest::ScientistFinishedLevel(level.level); },
};
