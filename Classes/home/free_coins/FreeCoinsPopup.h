// Free coins for videos: what the next view pays, how many are left, and when another one comes.
#pragma once

#include "events/RewardPopup.h"
#include "home/free_coins/FreeCoins.h"

class UnmarshalFreeCoins : public Popup, public FreeCoins {
public:
    static void open(engine::Node& home);
    bool init() override;
    /// Other prizes, which turn over after a while.
    void refreshRewardBounds(engine::Seconds delay);
    void updateHealthily();

private:
    void turnOver();
    void watch();
    void rollAgain();
    bool rolling = false; // the refresh button rests
};

/// What a watched video has paid. It needs no button: the prizes fly to the purse, and it is gone.
class LayerFreeBoardGirl : public RewardPopup {
public:
    using Popup::init;
    bool init(const std::vector<Item>&);
};
