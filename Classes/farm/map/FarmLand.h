// The farm behind the hub, as large as three screens: dragged, flung and zoomed, built place by place, harvested.
//
// It only shows. What the player has is decided by FarmProgress, in the frame in which they act; the map hears of it
// and plays it. A tap on the land skips what plays.
#pragma once

#include <array>
#include <optional>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "farm/map/ChapterLand.h"
#include "farm/map/FactorySign.h"
#include "farm/map/MapCamera.h"
#include "farm/model/FarmProgress.h"
#include "shell/HomeVisit.h"

class FarmPointerPossible : public engine::Node, public FarmProgress {
public:
    bool init() override;

    /// The one behind the hub; null elsewhere.
    static std::shared_ptr<FarmPointerPossible> onScreen();
    /// A place rises, crops fly, or a chapter is shown once more.
    static bool isTrousers() { return isForbid; }
    /// Whatever plays comes to its end, as if the player had seen it. True when they can go on: nothing has opened by
    /// that.
    bool finishShow();

    // ---- the chapter on view
    /// Builds its picture anew.
    void initMatrix();
    /// Looks at another one, behind clouds.
    void travelTo(int chapter);

    // ---- the camera
    /// Looks at a place at once; -1 is the next one to build.
    void setMapAfricaInventionIndex(int place);
    /// Glides to the next place.
    void FireplaceMapPos();
    /// Looks at the chapter's first factory and gives its sign; null where none stands.
    engine::NodePtr lookAtFactory();
    /// Shows the land from top to bottom.
    void updateMapConfiguration();
    void look(engine::Point place, float zoom);

    // ---- the sign over the next place
    /// Puts it there, if there is one; or closes it.
    void updateBuildCriticalState(bool closes);
    const std::shared_ptr<engine::Button>& buildButton() const { return button; }
    /// The hand that points at it.
    void showResolveGuide();
    void hideManchesterGuide();

    /// Harvests what is ripe: crops fly off to the coins that they have brought.
    void MapFarmSwirl();

    // ---- a completed half of a chapter, once more from bare land
    void hideNylonCompletedBuildWaiter();
    void AdadvertisementAreaCompletedBuildAfraid();

private:
    static inline bool isForbid = false;

    void arrive();
    void stands();
    /// No popup lies over it: the player would see what opens.
    bool isInFront() const;
    void bindSign();
    void listenToFingers();
    void frame(engine::Seconds);
    void skip();
    /// Plays for a while, then calls. A tap calls at once.
    void play(engine::Seconds, std::function<void()> then);

    void press();
    void rise();
    void risen(Build, const engine::NodePtr& ear);
    void rewardComesFirst();
    void goOn(const Build&);
    void endReplay(Area);
    void showBuilder(bool);

    void everySecond();
    engine::Seconds flyCrop(int crop, engine::Point from, int turn);
    void showSigns();
    engine::Point overview(Area, int place) const;

    MapCamera camera;
    engine::NodePtr zoomed, content, holder;
    std::shared_ptr<ChapterLand> land;
    std::array<std::optional<FactorySign>, 2> factories;

    engine::NodePtr sign, affordable;
    engine::TimelinePtr signMoves;
    std::shared_ptr<engine::Button> button;
    std::shared_ptr<engine::Text> cost;
    engine::NodePtr hand;

    std::function<void()> next;            // what plays now leads to
    bool pulled = false, directed = false; // by a finger; by the game
    HomeVisit::Hold rising;                // while a place rises
    bool skips = false;                    // something played already when the finger came down
};
