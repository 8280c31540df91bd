// Tells the player something: a title, a message and a button. It grants nothing; whoever opens it has settled that.
#pragma once

#include "shell/Popup.h"

class LayerInfoPopup : public Popup {
public:
    /// The three texts are numbers of the game's own table. The message stands on `lines` lines.
    bool init(std::string_view layoutFile, int titleId, int messageId, int buttonId, int lines, bool themed);

    // May be changed by whoever opens it.
    std::shared_ptr<engine::Text> titleText, messageText, buttonText;
    std::function<void()> afterwards; // called when it has closed
};
