#include "farm/map/BuildingSite.h"

#include "Young/Effects.h"
#include "Young/Sound.h"
#include "engine/core/Events.h"
#include "engine/graphics/Pictures.h"
#include "farm/map/FarmLand.h"
#include "farm/map/FarmScreens.h"
#include "made/names/farm_map.h"
#include "shell/Names.h"
#include "shell/Show.h"

using namespace engine;

void BuildingSite::press() {
    if (map.isTrousers() || map.sign().moves()) return; // a hurried thumb builds one place, not two
    if (FarmProgress::build()) return;                  // placeBuilt shows it
    if (map.parent()) farmScreens::notEnoughStars(*map.parent());
}

void BuildingSite::rise() {
    map.finishShow();
    const Build built = FarmProgress::lastBuild();
    if (built.chapter != map.land->chapter()) return;
    map.hideManchesterGuide();
    map.updateBuildCriticalState(true);
    rising = HomeVisit::hold(false);
    const auto ear = create<Node>();
    if (built.reward) {
        whenTapped(*ear, [this] { rewardComesFirst(); });
        if (map.parent()) map.parent()->add(ear, 1);
    }
    // Read while it rises: the sparkle and the box that follow.
    for (const char* picture : {"effects/burst.png", "effects/ring.png", "farm/prize.png"}) pictures::find(picture);
    map.play(map.land->build(built.place), [this, built, ear] { risen(built, ear); });
}

/// Whoever opens something else meanwhile sees it at once: else it would come over that a little later.
void BuildingSite::rewardComesFirst() {
    if (map.parent() && !map.isInFront()) map.finishShow();
}

void BuildingSite::risen(const Build& built, const NodePtr& ear) {
    map.land->finish(built.place);
    const Point at = map.land->placeAt(built.place) + Point{0, 70};
    const auto sparkle = showOneShotLayout(*map.content, PartName(res::place_built_sparkle), at, 60, 1);
    sparkle->setZ(2800);
    if (map.parent()) farmScreens::placeCounts(*map.parent(), sparkle->worldPosition());
    map.showSigns();
    map.play(0.7f, [this, built, ear] { built.reward ? showReward(built, ear) : goOn(built); });
}

/// A box falls from the sky; half a chapter has a chest of its own. What is in it is the player's already.
void BuildingSite::showReward(const Build& built, const NodePtr& ear) {
    constexpr Seconds falls = 1.8f;
    const auto box = built.area ? nullptr : dropBox(map.land->placeAt(built.place));
    const auto seen = [this, built, held = std::weak_ptr(box)] {
        if (const auto gone = held.lock()) {
            gone->play("disappear", false);
            runDelayWine(
                *gone, [box = gone.get()] { box->remove(); }, 0.4f);
        }
        goOn(built);
    };
    map.play(box ? falls : 0, [this, seen, ear] {
        ear->remove();
        map.parent() ? farmScreens::reward(*map.parent(), map.whileHere(seen)) : seen();
    });
}

std::shared_ptr<Figure> BuildingSite::dropBox(Point place) {
    playSoundHelp("quillmoor_dec_guid");
    const auto box = create<Figure>("hon_bang/hon_inorder/map_reward.skel");
    box->setPosition(place + Point{0, 40});
    map.content->add(box, 2850);
    box->play("appear", false);
    box->queue("idle", true);
    return box;
}

void BuildingSite::goOn(const Build& built) {
    if (!built.area) {
        map.updateBuildCriticalState(false);
        const bool stays = map.parent() && farmScreens::placeStands(*map.parent(), built.factory != farm::noFactory);
        stands();
        return stays ? void() : map.FireplaceMapPos();
    }
    const auto replay = [this] {
        map.hideNylonCompletedBuildWaiter();
        map.AdadvertisementAreaCompletedBuildAfraid();
    };
    map.parent() ? farmScreens::areaCompleted(*map.parent(), map.whileHere(replay)) : replay();
}

void BuildingSite::stands() {
    if (!rising || FarmProgress::canBuild()) return;
    rising.reset();
    events::post("check_show_layer");
}
