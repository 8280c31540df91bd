// The lower right corner of both screens of the journey: the die, and the green button that throws it, builds, or leads
// to the next level when there are no dice.
#pragma once

#include <functional>

#include "events/board/Die.h"
#include "shell/Words.h"

class DicePanel {
public:
    /// On a board with roll_button, play_button, hint_bubble and a plaza for the die.
    void bind(const engine::NodePtr& board);
    /// `throws`: it's the die's turn, as soon as nothing is told any more.
    void update(bool throws, bool telling);
    /// The last throw tumbles, comes to rest, and calls.
    void roll(std::function<void()> lies);
    engine::Point place() const; // on the screen
    /// How far the player is with the task, on its button; which says when it is done, or late.
    void showTask(bool telling);

private:
    void dress();
    engine::NodePtr board;
    std::shared_ptr<Die> die;
    bool super = false;
    Words taskNews; // that the player has been told
    double tellsAgain = 0;
};

/// Bolts of power fly from a point of `over` to another one, one for each point of the throw; `each` hears them arrive.
/// Gives how long it takes.
engine::Seconds sendSparks(engine::Node& over, engine::Point from, engine::Point to, int count,
                           const std::function<void(int)>& each);

/// Shows so much of a building, from the ground up; the rest of it is pale. Its layout is the piece `rising`.
void showRaised(const engine::NodePtr& drawn, int building, int raised);
