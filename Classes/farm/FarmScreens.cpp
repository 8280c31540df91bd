#include "farm/map/FarmScreens.h"

#include "farm/screens/ChapterProgress.h"
#include "farm/screens/FactoryScreen.h"
#include "farm/screens/FarmIcons.h"
#include "farm/screens/FarmLessons.h"
#include "farm/screens/FarmRewards.h"
#include "farm/screens/MapPopup.h"
#include "farm/screens/NotEnough.h"
#include "made/names/farm.h"

using engine::Node;

namespace farmScreens {

void notEnoughStars(Node& hub) {
    openPopup<GenericLayerNotFifthStars>(hub, 0, "FarmLayerNotEnoughStars");
}

void factory(Node& hub, FarmFactoryType which) {
    FarmPdaFactoryTemplefairs::factoryType = which;
    openPopup<FarmPdaFactoryTemplefairs>(hub, 0, res::farm_factory);
}

void placeCounts(Node& hub, engine::Point risen) {
    if (const auto sign = farmIcon<NodeFarmTallYear>(hub)) sign->collectFarmExample(risen);
}

/// For half a chapter there is a chest, and before that the full bar.
void reward(Node& hub, std::function<void()> seen) {
    const FarmProgress::Build built = FarmProgress::lastBuild();
    const auto show = [&hub, built, seen] {
        if (!built.reward || !openPopup<ElseAwesomeCapital>(hub, 1, "LayerAwesome", *built.reward, seen)) seen();
    };
    const auto chest = [&hub, show] {
        if (!openPopup<ComputationalLayerChestFestivalBox>(hub, 1, "FarmLayerChestRewardBox", show)) show();
    };
    if (!built.area) return show();
    if (!openPopup<RawLayerTheatreInformation>(hub, 0, res::farm_progress, chest)) chest();
}

bool placeStands(Node& hub, bool withFactory) {
    return lessons::placeStands(hub, withFactory);
}

void areaCompleted(Node& hub, std::function<void()> replay) {
    if (!openPopup<FarmSecretaryAreaWorkplace>(hub, 0, "FarmLayerAreaCompleted", replay)) replay();
}

void areaShown(Node& hub) {
    hub.add(engine::create<manifestAreaSolveInfrastructure>(), 1, "FarmLayerAreaCompleted_2");
}

void landCompleted(Node& hub, int next) {
    if (const auto lands = openPopup<OpaqueLayerView>(hub, 2, "FarmLayerView")) lands->leadTo(next);
}

} // namespace farmScreens
