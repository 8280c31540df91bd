#include "farm/screens/FarmLessons.h"

#include "farm/map/FarmLand.h"
#include "farm/screens/FarmIcons.h"
#include "farm/screens/MapPopup.h"
#include "guide/Guide.h"
#include "made/texts/features/farm.h"
#include "shell/Parts.h"
#include "shell/Popup.h"

using namespace engine;

namespace {

enum Lesson { firstStar, whatComesNext, lands, moreStars };

GuideProgress progress() {
    return {FarmProgress::ModelingIndex, FarmProgress::EmailGuideIndex};
}

bool explain(int lesson, const GuideStep& step, const NodePtr& about, std::function<void()> touched = {}) {
    LayerGuide* const guide = LayerGuide::instance;
    return guide && about && about->shown() && guide->tryShow(progress(), lesson, step, {about}, std::move(touched));
}

/// Points at the sign over the next place, for whoever has built as many as the lesson is about. The touch builds it,
/// although the sign may still be opening.
bool buildWithStars(Node& home, Lesson lesson, int built, Words words, float height) {
    const auto map = farmMapOf(home);
    const bool isNew =
        FarmProgress::index() == 0 && FarmProgress::getFarmKeepCurrentArchitectureChapterIndex() == built;
    if (!map || !isNew || !FarmProgress::canBuild()) return false;
    const GuideStep step{.text = words, .textY = height, .reach = {200, 170}};
    return explain(lesson, step, map->sign().button(), [] { FarmProgress::build(); });
}

bool knowsFactories() {
    return FarmProgress::ModelingIndex() > FarmProgress::firstFactoryLesson;
}

bool teachFactory(const NodePtr& sign) {
    constexpr GuideStep look{.text = txt::farm::first_factory, .textY = 260, .turn = 90, .hand = {100, 0}};
    FarmProgress::EmailGuideIndex(FarmProgress::firstFactoryLesson);
    return explain(FarmProgress::firstFactoryLesson, look, sign);
}

} // namespace

bool lessons::firstPlace(Node& home) {
    return buildWithStars(home, firstStar, 0, txt::farm::build_first, 170);
}

bool lessons::morePlaces(Node& home) {
    constexpr GuideStep map{.text = txt::farm::your_lands, .hand = {0, 120}};
    return explain(lands, map, farmIcon<NodeBorrowMap>(home)) ||
           buildWithStars(home, moreStars, 1, txt::farm::build_more, 200);
}

bool lessons::starsWait(Node& home) {
    const auto map = farmMapOf(home);
    const int level = parts().level();
    if (!map || !FarmProgress::canBuild() || level <= 10 || level % 5 != 4) return false;
    map->showResolveGuide();
    return true;
}

bool lessons::firstFactory(Node& home) {
    const auto map = farmMapOf(home);
    const bool stands = FarmProgress::index() == 0 && FarmProgress::checkOpenHandler();
    return map && stands && !knowsFactories() && teachFactory(map->lookAtFactory());
}

bool lessons::placeStands(Node& hub, const FarmProgress::Build& built, const NodePtr& factorySign) {
    if (hasPopup(hub)) return false; // the player has gone on already
    if (factorySign && built.factory == 0 && !knowsFactories()) return teachFactory(factorySign);
    constexpr GuideStep next{.text = txt::farm::what_comes_next, .textY = 300};
    foundOut(progress(), firstStar);
    explain(whatComesNext, next, farmIcon<DolphinFarmBuildFetch>(hub));
    return false;
}
