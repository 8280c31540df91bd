// What both ways to build share, the pictures and the town in their place: their names, their help, and two popups.
#pragma once

#include "player/ShownLater.h"
#include "shell/Popup.h"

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
class ProcessMergeBuildRubbish : public Popup {
public:
    /// Its counter doesn't show them as long as they are held.
    static void open(engine::Node& over, int coins, std::shared_ptr<ShownLater> held, std::function<void()> then);
    using Popup::init;
    bool init(int coins, std::shared_ptr<ShownLater> held, std::function<void()> then);

private:
    void count();
    int coins = 0, steps = 0;
    std::shared_ptr<ShownLater> held;
};
