// What every popup of the game has in common. It shows a layout in the middle of the screen, dims what lies below and
// keeps touches from it, and plays the layout's clips "opens" and "closes"; between them it repeats "alive", if the
// layout has that. What is on the board comes piece by piece, in the order of its layout. Of several popups only
// the front one is seen, and the phone's back key closes it. A popup's own file says only what is special about it:
// bind, fill, answer.
//
//     bool LivesPopup::init() {
//         if (!Popup::init("level/must_text.csb")) return false;       // its close button closes it
//         countdown = text(res::countdown);                            // bind the parts that change
//         title(txt::lives);                                           // fill in what stays
//         label(res::refill_button, txt::refill);
//         onPress(res::refill_button, [this] { refill(); });           // say what the other buttons do
//         everySecond([this] { refresh(); });                          // keep the rest up to date
//         return true;
//     }
//
//     openPopup<LivesPopup>(*scene, 0, "LayerLives");
//
// Rules live elsewhere, in a model that knows no node: a popup only shows them, and asks them when a button is pressed.
// Rewards are credited in the press itself; what flies afterwards is for the eye.
#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <utility>
#include <vector>

#include "Young/Sound.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/Timeline.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Touch.h"
#include "shell/Find.h"
#include "shell/Thumb.h"
#include "shell/Words.h"

class Leaves;

/// Where a popup differs from most: Popup::init(res::bingo_help, {.dim = 220}).
struct PopupStyle {
    int dim = 170;                          // how dark everything below turns, to 255
    const char* sound = sounds::popupOpens; // null: none
    int back = 0;                           // the button that the phone's back key presses; 0: the close button
    bool endsVisit = false;                 // home shows nothing more by itself when it has closed
    bool place = false;                     // one goes there and comes back: leaves pass, as between scenes
};

class Popup : public engine::Node {
public:
    using Node::init;
    bool init(std::string_view layoutFile, const PopupStyle& = {});
    bool init(int layoutName, const PopupStyle& = {});
    void onEnter() override;
    void onExit() override;
    void paint(engine::Painter&, const engine::Transform& parent, const engine::Tint&) const override;

    /// Plays the clip "closes", and a third of a second later calls `then` and removes the popup. Home then goes on
    /// with what it has to offer. Further calls change nothing.
    void close(std::function<void()> then = {});
    bool isClosing() const { return closing; }
    /// What the player has won here is being shown: until that is over, nothing else begins.
    bool isTelling() const;
    /// The player has begun something here that they bring to its end, though the event ends meanwhile: a ride, a
    /// climb.
    virtual bool isUnderWay() const { return false; }
    /// Whether one stands in front of this, or takes it along as it closes.
    static bool hides(const engine::Node&);
    static constexpr const char* anotherOpens = "popup_opens"; // the event as each one comes, or a lesson

protected:
    using ButtonPtr = std::shared_ptr<engine::Button>;

    engine::NodePtr root;  // the layout
    engine::NodePtr panel; // its panelOf: here the parts below are looked up
    engine::TimelinePtr timeline;

    // ---- for a popup that shows a second layout
    static engine::NodePtr inTheMiddle(std::string_view layoutFile);
    /// content > board in it, as far as it has them.
    static engine::NodePtr panelOf(engine::NodePtr layout);
    /// Darkens what lies below it.
    static void dim(const engine::NodePtr& layout, int opacity);

    // ---- the panel's parts, by a name for each level (see Find.h)
    template <class... Names>
    ButtonPtr button(const Names&... names) const {
        return find<engine::Button>(panel, names...);
    }
    template <class... Names>
    std::shared_ptr<engine::Text> text(const Names&... names) const {
        return find<engine::Text>(panel, names...);
    }
    template <class... Names>
    std::shared_ptr<engine::Sprite> image(const Names&... names) const {
        return find<engine::Sprite>(panel, names...);
    }

    /// What a button does when it is let go. It clicks, or has the sound that stands before that (null: none). The
    /// latest call counts: a popup whose close button does more than close says so. The first press that closes or
    /// decides is the last one that counts, whatever a quick finger hits while the popup closes. What costs coins or
    /// money counts only once the button has stood still for a moment with that price on it: who sells asks Thumb
    /// (shell/Thumb.h), so that nobody needs to think of it. Before that it has another sound. Whatever else a button
    /// takes stands on its part `price`: then it doesn't answer a thumb that goes on where it has just changed the
    /// screen, before the player has seen how.
    void onPress(const ButtonPtr&, const char* sound, std::function<void()>);
    void onPress(const ButtonPtr& pressed, std::function<void()> what) {
        onPress(pressed, sounds::click, std::move(what));
    }
    void onPress(int name, const char* sound, std::function<void()> what) {
        onPress(button(name), sound, std::move(what));
    }
    void onPress(int name, std::function<void()> what) { onPress(button(name), std::move(what)); }
    /// These only close it, with both sounds: where the player has set, read or decided something.
    void onPressClose(std::initializer_list<int> names);
    /// No press counts from now on: for one that pays or starts a level, while the popup still stands.
    void decide() { decided = true; }
    /// What the player has won already they will hear of in a moment. A tap until then only hurries it: neither a
    /// button nor the way out comes before.
    void tell(engine::Seconds wait, std::function<void()> what = {});
    /// The same for a story of several steps, whatever opens on its way.
    void beginStory();
    void endStory();
    /// Calls now, then once a second, and as soon as the player is back from elsewhere.
    void everySecond(std::function<void()>);

    // ---- the words of a popup
    /// On the ribbon. Where the layout has them as a picture, English shows that.
    void title(Words);
    /// The same wherever a layout has both.
    static void pictureInEnglish(const engine::NodePtr& picture, const engine::NodePtr& words);
    /// On a button or a plate: its part "Text".
    void label(int part, Words) const;

private:
    void goBack();
    void fitToScreen();
    void open();
    void comeInSteps();
    static void showFront();
    void stepBack(bool);
    void comesUp();
    void stopTelling();
    void restBelow();
    std::vector<engine::NodePtr> steps; // what has no opening of its own
    std::vector<std::shared_ptr<Thumb>> thumbs;
    engine::Touches::Tap lastChange; // has brought what stands here
    PopupStyle style;
    std::weak_ptr<Leaves> wave;
    double opened = 0;             // since then everything is in its place
    mutable bool complete = false; // its pictures have been there
    bool seen = false, decided = false, closing = false, behind = false, fullScreen = false, story = false;
};

/// Whether any popup stands over a node.
bool hasPopup(const engine::Node& over);

/// Opens a new popup over a node, unless one of that name is open there: then gives null. Further values go to its
/// init.
template <class T, class... Values>
std::shared_ptr<T> openPopup(engine::Node& over, int z, const PartName& name, Values&&... values) {
    if (!name.empty() && over.child(name)) return nullptr;
    const auto popup = engine::create<T>(std::forward<Values>(values)...);
    if (popup) over.add(popup, z, name);
    return popup;
}
