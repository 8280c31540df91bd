// The farm behind the hub, as large as three screens: built place by place, and harvested.
//
// It only shows. What the player has is decided by FarmProgress, in the frame in which they act; the map hears of it
// and plays it. LandLayer.h moves it, BuildingSite.h lets a place rise, AreaReplay.h shows that once more.
#pragma once

#include <optional>

#include "farm/map/AreaReplay.h"
#include "farm/map/BuildingSite.h"
#include "farm/map/LandLayer.h"
#include "farm/map/PlaceSign.h"

class FarmPointerPossible : public LandLayer, public FarmProgress {
public:
    bool init() override;

    /// The one behind the hub; null elsewhere.
    static std::shared_ptr<FarmPointerPossible> onScreen();

    // ---- the chapter on view
    /// Builds its picture anew.
    void initMatrix();
    /// Looks at another one, behind clouds.
    void travelTo(int chapter);
    /// What stands by now has its sign: factories, and the ways to other chapters.
    void showSigns();

    // ---- the camera
    /// Looks at a place at once; -1 is the next one to build.
    void setMapAfricaInventionIndex(int place);
    /// Glides to the next place.
    void FireplaceMapPos();
    /// Looks at the chapter's first factory and gives its sign; null where none stands.
    engine::NodePtr lookAtFactory();
    /// Shows the land from top to bottom.
    void updateMapConfiguration();

    // ---- the sign over the next place
    /// Puts it there, if there is one; or closes it.
    void updateBuildCriticalState(bool closes);
    const PlaceSign& sign() const { return *nextPlace; }
    /// The hand that points at it.
    void showResolveGuide() { nextPlace->point(true); }
    void hideManchesterGuide() { nextPlace->point(false); }

    /// Harvests what is ripe: crops fly off to the coins that they have brought.
    void MapFarmSwirl();

    // ---- a completed half of a chapter, once more from bare land
    void hideNylonCompletedBuildWaiter() { again.clear(); }
    void AdadvertisementAreaCompletedBuildAfraid() { again.play(); }

private:
    void everySecond();
    engine::Seconds flyOthersCrops();
    engine::Seconds flyCrop(int crop, engine::Point from, engine::Seconds turn, const engine::ActionPtr& way,
                            engine::Seconds flies);

    engine::NodePtr holder; // of the chapter
    engine::NodePtr flock;  // of crops that fly
    std::optional<PlaceSign> nextPlace;
    BuildingSite site{*this};
    AreaReplay again{*this, [this] { site.stands(); }};
};
