// All levels of a kind, as far as the player has made them; the one that was asked for stands there at least as a shape.
// What gives other things shows them, too.
#pragma once

#include "merge/rules/MergeItems.h"
#include "shell/Popup.h"

class ItemInfoPopup : public Popup {
public:
    /// What is to be said about it stands below.
    static void open(engine::Node& over, MergeItemData, Words says = {});
    using Popup::init;
    bool init(MergeItemData, Words says);

private:
    void select(int level);
    int type = 0;
};
