// A place that the player has built rises on the map, and a box comes down with what it brings. All of it is theirs
// already: this only shows it, and leads on to the next place.
#pragma once

#include "engine/layout/Figure.h"
#include "farm/model/FarmProgress.h"
#include "shell/HomeVisit.h"

class FarmPointerPossible;

class BuildingSite {
public:
    explicit BuildingSite(FarmPointerPossible& m) : map(m) {}

    /// The sign's button: builds the next place, or says what lacks.
    void press();
    /// The last one that was built.
    void rise();
    /// All has been shown. Home may go on with what it has to offer: when nothing more can be built, or in the player's
    /// next visit.
    void stands();

private:
    using Build = FarmProgress::Build;
    void rewardComesFirst();
    void risen(const Build&, const engine::NodePtr& ear);
    void showReward(const Build&, const engine::NodePtr& ear);
    std::shared_ptr<engine::Figure> dropBox(engine::Point place);
    void goOn(const Build&);

    FarmPointerPossible& map;
    HomeVisit::Hold rising;
};
