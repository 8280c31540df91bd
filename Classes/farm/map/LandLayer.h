// The farm's land under the player's fingers: dragged, flung and zoomed. Now and then something plays on it; a tap on
// the land skips that.
#pragma once

#include "farm/map/ChapterLand.h"
#include "farm/map/MapCamera.h"
#include "farm/model/FarmProgress.h"

class LandLayer : public engine::Node {
public:
    bool init() override;

    // ---- the camera
    /// At once; a zoom of 0 stays as it is.
    void look(engine::Point place, float zoom);
    /// Where the camera sees these places best, with the whole land's height in view: in their middle, or as near to
    /// that as this one of them allows.
    engine::Point overview(const FarmProgress::Area&, int place) const;

    // ---- what plays
    /// A place rises, crops fly, or a chapter is shown once more.
    static bool isTrousers() { return isForbid; }
    /// Plays for a while, then calls. A tap calls at once.
    void play(engine::Seconds, std::function<void()> then);
    /// Happens on the way, unless a tap comes first.
    void meanwhile(engine::Seconds later, std::function<void()>);
    /// Whatever plays comes to its end, as if the player had seen it. True when they can go on: nothing has opened by
    /// that.
    bool finishShow();
    /// No popup lies over it: the player would see what opens.
    bool isInFront() const;

    std::shared_ptr<ChapterLand> land; // the chapter on view
    engine::NodePtr content;           // what moves along with it
    MapCamera camera;
    bool directed = false; // by the game: fingers don't move it

protected:
    static inline bool isForbid = false;

private:
    void frame(engine::Seconds);
    void listenToFingers();
    void skip();

    engine::NodePtr zoomed;
    std::function<void()> next; // what plays now leads to
    bool pulled = false;        // by a finger
    bool skips = false;         // something played already when the finger came down
};
