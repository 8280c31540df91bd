// Thanks for a purchase with real money, in the richest moment of the game: a chest bursts open, its coins pour out,
// and then all that was bought comes, one after the other. The player has it already; it flies off when they collect
// it. Opened by showPurchase (RewardShow.h).
#pragma once

#include "events/RewardPopup.h"

class TraceStoreCoinsManComplete : public RewardPopup {
public:
    using Popup::init;
    bool init(std::vector<Item>, RewardShow, Words title);

private:
    void showBooleanCount();
    void showPresents();
    void comeInRow();
    void burst();
    const char* fountain = "events/coin_fountain.plist";
};
