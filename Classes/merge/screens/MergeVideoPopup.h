// Asks whether the player would like to watch a video: for what floats in a bubble, or for a chest.
#pragma once

#include "merge/rules/MergeBoard.h"
#include "shell/Popup.h"

class ChanceMergeRewardCap : public Popup {
public:
    /// A bubble's cell; without one it is about a chest.
    struct Prize {
        int cell = merge::nowhere;
    };
    static void open(engine::Node& over, Prize);
    using Popup::init;
    bool init(Prize);

private:
    bool isOver() const;
    int cell = merge::nowhere;
};
