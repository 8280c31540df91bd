// Leave this level, and lose what the running events have got in it? Shows all of that.
#pragma once

#include "shell/Popup.h"

class PourEveningQuitLevel : public Popup {
public:
    bool init() override;
    /// Something has been collected. Stars alone don't count.
    static bool shouldFollow();

private:
    void showItems();
};
