// A timed event's own screen, over all of the home screen. It knows the time that is left, what the player holds, the
// way out and the way to the help; its game stands in the class that derives from it:
//
//     bool LayerEggList::init() {
//         if (!EventLayer::init(eggSmash, res::egg_board)) return false;
//         onPress(res::smash_button, [this] { arm(); });
//         on(eggs::changed, [this] { updateHealthily(); });
//         ...
//
// Its layout is made of the piece `event_layer` (resources/layouts/shared/layer.layout). The rules are elsewhere, in a
// model without nodes: whatever is shown here has happened already, and who leaves in the middle loses nothing.
//
// When the event ends, its screen says so and closes, with all that lies over it. Nobody else needs a word about that:
// until then the event runs for its player, and what it sells can be used. What is being told and a popup with a prize
// are waited for; so is what `isUnderWay`.
#pragma once

#include "player/ShownLater.h"
#include "shell/Feature.h"
#include "shell/Popup.h"

class EventLayer : public Popup {
public:
    using Popup::init;
    bool init(const Feature&, int layout, const PopupStyle& = {});

protected:
    /// The way out: the red cross, and the end of the event.
    virtual void leave() { close(); }

    /// For what opens by itself: only over this screen, and only while nothing else does.
    void offer(engine::Seconds wait, std::function<void()> opens);

    /// The player's already, and yet to be told: its counters wait as long.
    HeldGoods toCome;

    /// No popup stands over it: a lesson would be seen.
    bool isInFront() const;
    /// The tickets at the upper left, less those that are still on their way.
    void showTickets();
    /// Says something on the bubble `hint_bubble`, for as long as it takes to read.
    void hint(std::string_view words);
    /// ... once whenever this becomes true, as soon as nothing stands over this screen.
    void hintWhen(bool now, Words);
    /// It is done already, or would stand in the way.
    void hush();

    /// Long words stand between what is at their sides, and get smaller where that isn't enough.
    void fitTitle();

private:
    void endWithEvent();
    void hintInFront(Words);
    const Feature* event = nullptr;
    bool hinted = false;
    std::shared_ptr<void> runs; // as long as this stands
};

/// It comes, stays for as long as a slow reader needs for its words, and goes.
void popBubble(const engine::NodePtr& bubble);
