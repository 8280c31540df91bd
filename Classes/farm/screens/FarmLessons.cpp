#include "farm/screens/FarmLessons.h"

#include "farm/map/FarmLand.h"
#include "farm/screens/FarmIcons.h"
#include "guide/Guide.h"
#include "made/texts/features/farm.h"
#include "shell/Parts.h"

using namespace engine;

namespace {

constexpr GuideStep steps[] = {
    {.text = txt::farm::build_first, .textY = 170, .reach = {200, 170}},
    {.text = txt::farm::what_comes_next, .textY = 300},
    {.text = txt::farm::your_lands, .hand = {0, 120}},
    {.text = txt::farm::build_more, .textY = 200, .reach = {200, 170}},
    {.text = txt::farm::first_factory, .textY = 260, .turn = 90, .hand = {100, 0}},
    {.text = txt::farm::first_product,
     .textY = 400,
     .hand = {0, 42},
     .reach = {0, 0},
     .dim = 0,
     .drags = true,
     .playsOn = true},
    {.text = txt::farm::too_slow, .textY = 120, .hand = {0, 130}, .reach = anywhere, .dim = 0},
    {.hand = {0, 100}, .reach = {240, 100}},
    {.turn = -90, .hand = {-100, 0}},
    {.text = txt::farm::somebody_waits, .textY = 400, .turn = 180, .hand = {0, -110}},
    {.text = txt::farm::wanted_here, .textY = 500, .turn = -90, .hand = {-120, 0}, .reach = {100, 200}},
    {.text = txt::farm::deliver_it, .textY = 500, .turn = 90, .hand = {150, 0}, .reach = {240, 100}},
};

/// Points at the sign over the next place. The touch builds it, although the sign may still be opening.
bool buildWithStars(Node& home, lessons::Lesson lesson) {
    const auto map = farmMapOf(home);
    if (!map || !FarmProgress::canBuild() || FarmProgress::ModelingIndex() != lesson) return false;
    map->setMapAfricaInventionIndex(-1); // a finger may have drawn the land away: nobody could touch it out there
    return show(lesson, {map->sign().button()}, [] { FarmProgress::build(); });
}

} // namespace

bool lessons::show(Lesson lesson, const std::vector<NodePtr>& about, std::function<void()> touched) {
    LayerGuide* const guide = LayerGuide::instance;
    return guide && about[0] && about[0]->shown() &&
           guide->tryShow({FarmProgress::ModelingIndex, FarmProgress::EmailGuideIndex}, lesson, steps[lesson], about,
                          std::move(touched));
}

void lessons::showTwo(Lesson first, const NodePtr& about, const NodePtr& nextAbout) {
    const auto next = [first, nextAbout] { show(Lesson(first + 1), {nextAbout}); };
    if (!show(first, {about}, next)) next();
}

bool lessons::firstPlace(Node& home) {
    return buildWithStars(home, firstStar);
}

bool lessons::morePlaces(Node& home) {
    return buildWithStars(home, moreStars);
}

bool lessons::starsWait(Node& home) {
    const auto map = farmMapOf(home);
    const int level = parts().level();
    if (!map || !FarmProgress::canBuild() || level <= 10 || level % 5 != 4) return false;
    map->showResolveGuide();
    return true;
}

bool lessons::factoryStands(Node& home) {
    const auto map = farmMapOf(home);
    return map && FarmProgress::ModelingIndex() == firstFactory && show(firstFactory, {map->lookAtFactory()});
}

bool lessons::placeStands(Node& hub, bool withFactory) {
    showTwo(whatComesNext, farmIcon<DolphinFarmBuildFetch>(hub), farmIcon<NodeBorrowMap>(hub));
    return withFactory && factoryStands(hub);
}
