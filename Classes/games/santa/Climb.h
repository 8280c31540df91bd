// One climb: presents slide in from the left, one after the other, and the panda jumps onto each of them. One that
// comes while it stands there knocks it off the tower.
//
// All of it moves in steps of the same length, whatever the phone's frames are, so that every phone plays the same
// climb. How high the tower is, and what a jump brings, is told in Santa.h.
#pragma once

#include "engine/core/Geometry.h"

class Climb {
public:
    static constexpr float step = 0.009f; // seconds
    static constexpr float slides = 2, apart = 1.5f;
    static constexpr float away = 420;  // where a present comes from, to the left of the tower
    static constexpr float storey = 65; // from one present to the next
    static constexpr float drop = 80;   // so high the panda is when it begins to come down on one

    enum State {
        stands,
        jumps,
        lands, // while the tower sinks below it by a storey
        fallen
    };

    /// Only a panda that stands can jump.
    bool jump();
    /// Moves on by a frame, in as many steps as fit. What is left over belongs to the next one.
    void pass(engine::Seconds);

    State state() const { return now; }
    /// How high the panda is above the present that it has jumped off, or lands on.
    float height() const { return y; }
    /// So many presents it has climbed.
    int climbed() const { return count; }
    /// Where the next present is, or one behind it: -420 to 0, on the tower.
    float present(int behind = 0) const;
    /// Where the last one was when the panda came down on it.
    float caughtAt() const { return caught; }
    /// The last moment for a jump is near.
    bool calls() const;

private:
    void moveOn();
    State now = stands;
    float y = 0, speed = 0, caught = 0;
    int count = 0;
    int steps = 0; // since the first present came
    double owed = 0;
};
