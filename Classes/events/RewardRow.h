// Rewards leave the place where they were won and stand in a row until the player collects them: showRewardRow. What a
// shelf gives goes on by itself: showTaken.
#pragma once

#include "events/RewardPopup.h"

class LayerQuestTraveling : public RewardPopup {
public:
    using Popup::init;
    bool init(std::vector<Item>, engine::Point from);
    bool init(std::vector<Item>, engine::Point from, engine::Seconds flight, engine::Seconds seen);

    /// The place of reward i in a row of `count` across the screen.
    static engine::Point getRewardEntity(int count, int i);

private:
    void comeFrom(engine::Point, engine::Seconds flight);
};
