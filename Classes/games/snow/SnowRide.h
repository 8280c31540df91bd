// A ride down the snowy lane: the panda slides on by itself, and changes between three lanes. What lies on its lane is
// caught. Four boosters end the ride, and on each lane there are four, side by side: whoever doesn't touch the screen
// gets there, too.
//
// All of it moves in steps of the same length, whatever the phone's frames are, so that every phone plays the same
// ride.
#pragma once

#include <vector>

#include "engine/core/Geometry.h"
#include "shell/GameItem.h"

/// What lies on a lane.
struct Treat {
    int lane;    // 1 the upper one, -1 the lower one
    float place; // along the way, in points
    Item what;
    bool caught = false;
};

class SnowRide {
public:
    static constexpr int boosters = 4;                   // that are caught in a ride
    static constexpr float lasts = 34;                   // seconds
    static constexpr float changes = 0.666f;             // seconds, from lane to lane
    static constexpr float length = 19'340, start = 280; // points: the panda's way, and where it begins

    explicit SnowRide(std::vector<Treat> lying) : treats(std::move(lying)) {}

    /// The lanes of a track, from 1: the first two are always the same, all others are laid out anew. From left to
    /// right.
    static std::vector<Treat> track(int number);

    /// To the lane above (1) or below (-1); says whether it goes there. Nothing while it is between two, or at the end.
    bool change(int by);
    /// Moves on by a frame, and gives the treats that were caught in it.
    std::vector<int> pass(float seconds);

    const std::vector<Treat>& lying() const { return treats; }
    /// The boosters that were caught, in their order, and the coins last.
    std::vector<Item> haul() const;
    float way() const { return length * share(); }
    float share() const { return float(double(steps) / stepsInAll); } // of the way, 0 to 1
    float lane() const { return at; }                                 // 0.5: between two
    bool isBetween() const { return at != float(to); }
    bool isFull() const { return fullAt >= 0; }
    /// Since the last booster, of the way that was left then: 0 to 1.
    float finish() const;
    bool isOver() const { return steps == stepsInAll; }

private:
    static constexpr int perSecond = 120, stepsInAll = int(lasts) * perSecond;
    void moveOn(std::vector<int>& caught);

    std::vector<Treat> treats;
    double owed = 0; // seconds of a step that isn't whole yet
    int steps = 0, fullAt = -1, full = 0;
    float at = 0, last = -1; // the place of what was caught last: nothing beside it is
    int to = 0;
};
