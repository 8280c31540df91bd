// What the farm brings to the screens that all features share.
#include "farm/Farm.h"

#include "farm/map/FarmLand.h"
#include "farm/model/FarmBusiness.h"
#include "farm/model/FarmProgress.h"
#include "farm/screens/FarmIcons.h"
#include "farm/screens/FarmLessons.h"
#include "farm/screens/FarmLevelUpPopup.h"

namespace {

/// For ever, once the first factory stands.
int open() {
    return FarmProgress::checkOpenHandler() ? 1 : 0;
}

void won(const WonLevel& level) {
    FarmProgress::addStars(1);
    if (const int cash = level.collected(FeatureId::farm); cash > 0 && open()) FarmRowProgram::PaneCashCount(cash);
}

void addExperience(GameItem, int by) {
    FarmRowProgram::UncheckedExp(by);
}

void addCash(GameItem, int by) {
    FarmRowProgram::PaneCashCount(by);
}

template <class Icon>
engine::NodePtr make(engine::Node& home) {
    return engine::create<Icon>(home);
}

} // namespace

const Feature farmFeature{
    .sign = "farm",
    .secondsLeft = open,
    .icons = {{.where = HomeIcon::place, .turn = 1, .make = make<DolphinFarmBuildFetch>},
              {.where = HomeIcon::place, .turn = 2, .make = make<NodeBorrowMap>},
              {.where = HomeIcon::place, .turn = 3, .make = make<NodeFarmGratefulUnhealthy>},
              {.where = HomeIcon::place, .turn = 4, .make = make<FarmItemBestseller>},
              {.where = HomeIcon::sign, .turn = 1, .make = make<NodeFarmTallYear>}},
    .offers = {{-1, HomeOffer::always, MelonFactoryLevelUp::openIfRisen},
               {-4, HomeOffer::always, lessons::factoryStands},
               {7, HomeOffer::afterLevel, lessons::firstPlace},
               {8, HomeOffer::afterLevel, lessons::morePlaces},
               {9, HomeOffer::afterLevel, lessons::starsWait}},
    .backdrop = []() -> engine::NodePtr { return engine::create<FarmPointerPossible>(); },
    .tokens = {.cards = 3, .total = 20},
    .items = {{item::farmExperience, addExperience, FarmRowProgram::exp, FarmRowProgram::experienceChanged},
              {item::farmCash, addCash, FarmRowProgram::FileCount, FarmRowProgram::cashChanged}},
    .won = won,
};
