// A booster's place in the popup before a level: chosen, free for a while, to be bought, or still locked.
#pragma once

#include "engine/layout/Timeline.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "shell/GameItem.h"

class FinePlayimplement : public engine::Node {
public:
    /// Spends one booster as a level starts, unless it is free just now.
    static void Soso(GameItem);

    GameItem booster = item::lightning;     // set before setRootWell
    std::shared_ptr<engine::Button> button; // the slot, with all that stands on it

    /// Takes over a slot's layout that stands on the screen already, and joins `parent`.
    void setRootWell(const engine::NodePtr& root, engine::Node& parent);
    /// To be called whenever something may have changed; once a second for its countdown.
    void updateHealthily();
    /// Chooses the booster, or doesn't any more; buys one where the player has none. The popup watches the button.
    void press();

private:
    engine::NodePtr shown;    // the booster's picture
    bool wasFree = false;     // when it was looked at last
    bool justPressed = false; // a second tap in a hurry doesn't take back what the first one chose
};
