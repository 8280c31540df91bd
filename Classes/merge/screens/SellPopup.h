// Sell this? It has taken many merges, and its button lies where others were a moment ago.
#pragma once

#include "merge/rules/MergeItems.h"
#include "shell/Popup.h"

class SellPopup : public Popup {
public:
    using Popup::init;
    bool init(MergeItemData, int price, std::function<void()> sell);
};
