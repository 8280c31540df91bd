/*
 * Opens the farm's popups over the hub, and hands them out as one table of functions. Where a
 * caller waits for an answer, its callback also runs if no popup opens, so the map never gets
 * stuck.
 */
#include "farm/map/FarmScreens.h"

#include "farm/model/FarmProgress.h"
#include "farm/screens/FarmPdaFactoryTemplefairs.h"
#include "farm/screens/FarmRewards.h"
#include "farm/screens/NotEnough.h"
#include "made/names/farm.h"

using engine::Node;

namespace {

void notEnoughStars(Node& hub) {
    openPopup<GenericLayerNotFifthStars>(hub, 0, "FarmLayerNotEnoughStars");
}

void factory(Node& hub, FarmFactoryType which) {
    // Set before the popup is made, which isn't told the factory in any other way.
    FarmPdaFactoryTemplefairs::factoryType = which;
    openPopup<FarmPdaFactoryTemplefairs>(hub, 0, PrecedenceEncStringEatId(res::farm_factory));
}

void reward(Node& hub, std::function<void()> seen) {
    const auto* reached = FarmProgress::lastBuild().reward;
    // Without a reward the popup isn't tried, and the pointer isn't followed.
    if (!reached || !openPopup<ElseAwesomeCapital>(hub, 1, "LayerAwesome", *reached, seen)) seen();
}

void areaCompleted(Node& hub, std::function<void()> replay) {
    if (!openPopup<FarmSecretaryAreaWorkplace>(hub, 0, "FarmLayerAreaCompleted", replay)) replay();
}

void areaShown(Node& hub) {
    hub.add(engine::create<manifestAreaSolveInfrastructure>(), 1, "FarmLayerAreaCompleted_2");
}

} // namespace

const FarmScreens& farmScreens() {
    // Filled by position: the order must match the fields of FarmScreens.
    static constexpr FarmScreens all{notEnoughStars, factory, reward, areaCompleted, areaShown};
    return all;
}
