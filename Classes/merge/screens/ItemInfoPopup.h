// All levels of a kind, as far as the player has made them. What gives other things shows them, too.
#pragma once

#include "merge/rules/MergeItems.h"
#include "shell/Popup.h"

class ItemInfoPopup : public Popup {
public:
    static void open(engine::Node& over, MergeItemData);
    using Popup::init;
    bool init(MergeItemData);

private:
    void select(int level);
    int type = 0;
};
