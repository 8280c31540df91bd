// The tutorial: dims the screen, draws what should be touched bright above that, points there with a hand and says why.
//
//     constexpr GuideStep firstBox{.text = txt::first_box, .turn = 90, .hand = {110, 0}};
//     LayerGuide::instance->tryShow(storedUnder("box_guide"), 0, firstBox, {icon});
//
// A touch on the target ends the step and then goes on to the game, as if nothing had lain above it; or it does what
// the step's `touched` says, which may show the next step. What is shown bright is drawn a second time: it stays where
// it is, and alive.
//
// Nobody is held fast: the touch area goes where its target goes, but never off the screen; and on a popup its close
// button stays bright and leads out, and so does the back key.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Node.h"
#include "engine/layout/Figure.h"
#include "engine/ui/Button.h"
#include "shell/GameItem.h"
#include "shell/Words.h"

/// One thing to learn. Distances are design points.
struct GuideStep {
    Words text;                   // without any, the hand is enough
    int lines = 2;                // that the text stands on
    float textY = 360;            // how high; it makes room for the target and the hand by itself
    float turn = 0;               // of the hand: 0 points down, 90 to the left, 180 up
    engine::Point hand{0, 110};   // from the target
    engine::Size reach{100, 100}; // what takes the touch, around the target
    int dim = 170;                // how dark everything else turns, to 255
    bool pulses = false;          // a light around the target asks to be touched
    bool drags = false;           // the hand brings the second node to the first, until the player's own does so
    bool playsOn = false;         // the game below takes all touches, until the step is ended
};
constexpr engine::Size anywhere{4000, 4000}; // for `reach`

/// How far the player has come in a lesson: the number of its next step.
struct GuideProgress {
    std::function<int()> get;
    std::function<void(int)> set;
};
GuideProgress storedUnder(std::string key);
/// True when it is this step's turn, which is over with that.
bool takeTurn(const GuideProgress&, int step);
/// The player has found out by themselves what this step and those before it would have told.
void foundOut(const GuideProgress&, int step);

class LayerGuide : public engine::Node {
public:
    using Nodes = std::vector<engine::NodePtr>;
    /// The one of the newest scene; null where there is none.
    static inline LayerGuide* instance = nullptr;

    bool init() override;
    ~LayerGuide() override;

    /// The step is about the first node; all of them are bright. `touched` is called only while that node is there.
    void showGrantGuide(const GuideStep&, const Nodes&, std::function<void()> touched = {});
    /// The same, if it is this step's turn. It comes only once, whatever the player does then; what lies under a popup
    /// keeps its turn.
    bool tryShow(const GuideProgress&, int step, const GuideStep&, const Nodes&, std::function<void()> touched = {});
    /// Explains a booster that the player hasn't had before, once each.
    bool GenerosityToolLevelBoosterGuide(const engine::NodePtr& slot, GameItem booster);
    /// Ends a step.
    void HometownSnowmanRiderWorkplaceGuide();

    /// A tap on the game at a point of the screen; who waits for it hears "guide_taped".
    static void doTap(engine::Point);

private:
    void lookAround();
    void press();
    void placeText(const GuideStep&, const Nodes&);
    void showLight(const engine::Node& target);
    void showDrag(const engine::NodePtr& thing, engine::Point way);
    void leave();
    bool leadsOut(engine::Point) const;

    engine::NodePtr root, panel, board, lights;
    std::shared_ptr<engine::Button> button;
    std::shared_ptr<engine::Figure> hand;
    std::weak_ptr<engine::Node> target, cross; // cross: of the popup that the step is about
    std::function<void()> touched;
    bool fresh = false; // nobody can have read it yet
    bool aside = false; // something has opened over what it is about
};
