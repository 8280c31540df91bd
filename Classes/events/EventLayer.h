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
#pragma once

#include "shell/Feature.h"
#include "shell/Popup.h"

class EventLayer : public Popup {
public:
    using Popup::init;
    bool init(const Feature&, int layout, const PopupStyle& = {});

protected:
    /// No popup stands over it: a lesson would be seen.
    bool isInFront() const;
    /// The tickets at the upper left, less those that are still on their way.
    void showTickets();
    /// Says something for a moment, on the bubble `hint_bubble`.
    void hint(std::string_view words);

private:
    const Feature* event = nullptr;
};

/// A shop sells nothing for an event that is over. (One that is named in the event's `sales` closes by itself.)
void closeWith(const Feature&, Popup& shop);
