// Tells the player something: a title, a message and a button. It grants nothing; whoever opens it has settled that.
#pragma once

#include "shell/Popup.h"

class LayerInfoPopup : public Popup {
public:
    /// The message stands on `lines` lines.
    bool init(std::string_view layoutFile, Words title, Words message, Words button, int lines, bool themed);

    // May be changed by whoever opens it.
    std::shared_ptr<engine::Text> titleText, messageText, buttonText;
    std::function<void()> afterwards; // called when it has closed
};
