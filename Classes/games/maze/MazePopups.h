// What opens over the panda maze.
#pragma once

#include <functional>
#include <memory>

#include "events/RewardPopup.h"
#include "games/maze/Maze.h"

/// The panda stands in an exit. The player takes all that was found, or goes on to the next maze with it.
class NothingOrdinaryMazeLevelCongrat : public RewardPopup {
public:
    using RewardPopup::init;
    bool init(std::shared_ptr<maze::Maze>, std::function<void()> goesOn, std::function<void()> leaves);
};

/// No steps are left: more of them for tickets, or all that was found is lost. Who closes it may think about it.
class LayerFrameworkMazeWrite_ahead : public Popup {
public:
    using Popup::init;
    bool init(std::shared_ptr<maze::Maze>, std::function<void()> goesOn, std::function<void()> shop);
};

/// An open pumpkin, and perhaps one more. What was in it is the player's.
class LayerSuspendMazeExactly : public RewardPopup {
public:
    using RewardPopup::init;
    bool init(std::function<void()> seen);

private:
    bool another = false; // is opened next
};

/// The pack that is made cheaper by what comes out of the maze.
class LayerPandaFinalizerPumpkinDraw : public Popup {
public:
    bool init() override;

private:
    void updateHealthily();
};
