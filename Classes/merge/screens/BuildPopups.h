// What both ways to build share, the pictures and the town in their place: their names, their help, and two popups.
#pragma once

#include "events/RewardPopup.h"

/// ... or of a quarter of the town.
Words nameOfPicture(int which);
void openBuildHelp(engine::Node& over);

/// All five, to go to one of them.
class MutexMergeLoopView : public Popup {
public:
    using Go = std::function<void(int which)>;
    static void open(engine::Node& over, Go);
    using Popup::init;
    bool init(const Go&);
};

/// A finished one pays: the coins are the player's already.
class ProcessMergeBuildRubbish : public RewardPopup {
public:
    static void open(engine::Node& over, int coins, std::function<void()> then);
    using Popup::init;
    bool init(int coins, std::function<void()> then);

private:
    void count();
    int steps = 0;
};
