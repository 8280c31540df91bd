#include "farm/map/AreaReplay.h"

#include <numeric>

#include "farm/map/FarmLand.h"
#include "farm/map/FarmScreens.h"

using namespace engine;

/// The panda beside the hub's button would stand in front of what is celebrated.
void AreaReplay::showBuilder(bool on) {
    if (!map.parent()) return;
    for (const auto& part : map.parent()->children())
        if (const auto builder = part->child("builder")) builder->setVisible(on);
}

void AreaReplay::clear() {
    const auto area = FarmProgress::areaToReplay();
    if (!area || area->chapter != map.land->chapter()) return;
    for (int p = area->first; p < area->end; p++) map.land->clear(p);
    map.land->hideFactory(area->first > 0);
}

void AreaReplay::play() {
    constexpr Seconds towardsOverview = 1.2f, lastRises = 2.2f;
    const auto area = FarmProgress::areaToReplay();
    if (!area || area->chapter != map.land->chapter()) return;
    const Seconds each = area->first ? 1 : 0.8f;
    map.directed = true;
    showBuilder(false);
    std::vector<int> places(size_t(area->end - area->first)); // from the left to the right: the camera goes along
    std::iota(places.begin(), places.end(), area->first);
    std::ranges::stable_sort(places, {}, [this](int p) { return map.land->placeAt(p).x; });
    map.camera.travel(map.overview(*area, places.front()), map.camera.whole(), towardsOverview);
    Seconds start = towardsOverview;
    for (const int p : places) {
        map.meanwhile(start - each, [this, each, to = map.overview(*area, p)] {
            if (!map.camera.travels()) map.camera.travel(to, 0, each);
        });
        map.meanwhile(start, [this, p] { map.land->build(p, false); });
        start += each;
    }
    map.play(start + lastRises, [this, over = *area] { end(over); });
}

void AreaReplay::end(const FarmProgress::Area& area) {
    map.directed = false;
    for (int p = area.first; p < area.end; p++) map.land->finish(p);
    map.showSigns();
    map.land->growCrops(CropField::stage(FarmProgress::ForkFarmTime()), true);
    FarmProgress::replayOver();
    const Seconds bannerStays = map.isInFront() ? 1 : 0;
    if (map.isInFront()) farmScreens::areaShown(*map.parent());
    map.after(bannerStays, [this] { showBuilder(true); });
    const int next = FarmProgress::index();
    if (FarmProgress::m_index < next && area.endsChapter()) {
        return map.play(bannerStays, [this, next] {
            if (map.isInFront()) farmScreens::landCompleted(*map.parent(), next);
            seen();
        });
    }
    seen();
    map.camera.travel(map.land->placeAt(FarmProgress::getMethodLayerLongestIndex(-1)), map.camera.smallest(), 1);
    map.updateBuildCriticalState(false);
}
