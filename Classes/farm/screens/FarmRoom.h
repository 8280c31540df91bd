// What the farm's rooms share: a scene as large as the screen, the counters at its top, and the doors to the others.
//
// A room shows the rules (FarmRowProgram) and asks them when the player acts; what flies about afterwards is for the
// eye.
#pragma once

#include <string>

#include "farm/model/FarmBusiness.h"
#include "shell/Popup.h"

class FarmRoom : public Popup {
public:
    using Popup::init;
    /// Binds what the layout has: farm_level, farm_cash, close_button, stage.
    bool init(int layoutName, const PopupStyle& = {});

protected:
    /// The part of the room that is made smaller where a screen is narrow.
    engine::NodePtr stage;
    /// Between the counters and the doors, in the middle if there is room; so much stays free on both sides of it.
    std::shared_ptr<engine::Text> setTitle(Words, float aside = 0);

    // ---- doors
    void openBarn();
    void openOrders();
    /// Tells the player where farm cash comes from when a step has found too little of it. True when it was done.
    bool paid(FarmStep);

    /// A product flies off, in a bow, and ends as small as it is on a button.
    void fly(const std::string& picture, engine::Point fromWorld, const engine::NodePtr& to, engine::Seconds late,
             std::function<void()> lands = {});
};
