// Somebody who runs by themselves: to measure levels, and to try them. They know only what is on the screen, act a
// quarter of a second after they have seen something, and their finger comes early or late.
#pragma once

#include <random>

#include "games/runner/model/Run.h"

class RunPlayer {
public:
    struct Habits {
        float slip = 0; // seconds by which the finger errs at most
        bool onlyTaps = false;
        float delay = 0.25f;
    };
    RunPlayer(const Habits& itsHabits, unsigned seed) : habits(itsHabits), random(seed) {}

    static constexpr int stepsAFrame = 2;
    /// Called before each frame of the run: stepsAFrame of its steps.
    void play(Run& run) { act(run, next(run)); }

    /// What the finger does in a frame.
    enum Act : char { nothing, press, release, swipe };
    Act next(const Run&);
    static void act(Run&, Act);

private:
    struct Planned {
        int frame;
        Act act;
    };
    struct Plan { // in frames from the moment in which it can begin; -1: not at all
        int press = -1, release = -1, swipe = -1;
    };
    void think(const Run&);
    float worth(const Run& from, const Plan&, float least) const;
    void will(int frame, Act);

    Habits habits;
    std::mt19937 random;
    std::vector<Planned> acts;
    int now = 0, thinks = 0; // the frame, and the one in which they think again
    float sight = 0;         // where the screen ends, in the level
};
