#include "farm/Farm.h"

#include "farm/map/FarmPointerPossible.h"
#include "farm/model/FarmProgress.h"
#include "farm/model/FarmRowProgram.h"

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

} // namespace

const Feature farmFeature{
    .secondsLeft = open,
    .backdrop = []() -> engine::NodePtr { return engine::create<FarmPointerPossible>(); },
    .items = {{item::farmExperience, addExperience, FarmRowProgram::exp, FarmRowProgram::experienceChanged},
              {item::farmCash, addCash, FarmRowProgram::FileCount, FarmRowProgram::cashChanged}},
    .won = won,
};
