// One run through a level: how the panda moves, and what happens when it touches something.
//
// The level comes towards it at a steady pace; the player taps to jump, holds to glide and swipes down to drop. All of
// it moves in steps of the same length, whatever the phone's frames are, so that every phone plays the same run.
//
// No physics engine stands behind this, on purpose. Only the panda answers to forces; everything else follows a path of
// its own. What a touch does depends on its exact direction, and many things are solid from one side only. And a
// simulated player (RunPlayer) copies the whole run thousands of times a second to look ahead.
#pragma once

#include <vector>

#include "engine/core/Geometry.h"
#include "games/runner/model/RunLevel.h"

/// Something that the eye or the ear may want to know.
struct RunNews {
    enum What : uint8_t {
        jumps,
        lands, // on thing `thing`, after so long a fall that it shows
        drops,
        glides,
        flaps,
        bounces, // off a mushroom
        springs, // off a fountain
        stomps,  // on a walker
        rides,   // a turtle
        bursts,
        picks,   // a banana
        pulls,   // a banana, by the magnet
        takes,   // anything else
        grabs,   // a bell
        letsGo,  // of what carried or threw the panda
        shields, // the shield is used up
        slows,
        speedsUp,
        gives, // a plank gives way behind the panda
        wakes,
        leaps,    // a fish, out of the water ...
        dives,    // ... and back
        falls,    // over `thing`: the run is lost
        splashes, // ... in the water
        arrives   // at the flag
    } what;
    int thing = -1;
};

/// Where a bought try may begin.
struct RunPlace {
    float scroll = 0, x = 0, y = 0;
};

class Run {
public:
    static constexpr float step = 1 / 120.f; // seconds
    static constexpr float radius = 50;      // of the panda's body
    static constexpr float pace = 502.32553f, place = 513;
    static constexpr float runUp = 420;       // of a bought try
    static constexpr float fishWaits = 0.59f; // seconds, when the panda comes near

    enum State : uint8_t {
        running,
        standing, // on a turtle
        jumping,
        falling,
        gliding,
        down, // the run is lost
        hanging,
        riding, // the bird
        finished,
        dropping
    };

    explicit Run(RunLevel, float screenWidth = 1280);
    /// A bought try: begins at the latest of the lost one's places, and forgets that one. Two tries in the same spot go
    /// back two places.
    void goOnAfter(const Run& lost);

    // ---- the player's finger
    void press();
    void release() { touching = false; }
    void swipeDown();

    /// Moves on by a frame, in as many steps as fit. What is left over belongs to the next one.
    void pass(engine::Seconds);
    /// ... and until then everything may be drawn so much further on.
    engine::Seconds ahead() const { return owed; }
    void moveOn(); // by one step

    bool over() const { return state == down || state == finished; }
    float at() const { return scroll + x; } // in the level
    /// From here a tap jumps.
    bool onFeet() const { return state == running || state == standing; }
    /// Nothing has carried the panda for a moment.
    bool inTheAir() const { return unsupported > 0.1f; }
    /// Under the umbrella. Who has run off an edge with the finger down floats, too, and a late tap still jumps.
    bool floats() const { return state == gliding || (state == running && inTheAir() && touching && speed < 0); }
    /// At which the level comes, in points a second.
    float groundPace() const { return over() || goalInSight ? 0 : slow ? pace / 3 : pace; }
    bool atGoal() const { return goalInSight; }
    /// Of the level, 0 to 1.
    float progress() const;
    engine::Seconds shieldLeft() const { return shield; }
    engine::Seconds magnetLeft() const { return magnet; }

    State state = running;
    float scroll = 0, x = place, y = RunLevel::floor + radius; // the middle of its body on the screen
    float speed = 0;                                           // upwards
    int bananas = 0;
    bool touching = false;
    std::vector<RunThing> things;
    float goal, screenWidth;
    double time = 0;
    int killer = -1; // the thing that it fell over; -1: water

    std::vector<RunPlace> places{{-runUp, place, RunLevel::floor + radius}}; // where tries may begin, the latest last

    std::vector<RunNews>* news = nullptr; // where they are told, if anybody listens
    int landings = 0;

private:
    friend struct Contacts;
    void tell(RunNews::What what, const RunThing* thing = nullptr);
    void remember(float further);
    void throwUp(float with);

    // ---- a step
    void scrollOn();
    void wait();
    void fly();
    void touchAll();
    void touch(RunThing&);
    void push(const RunThing&, engine::Point normal, float depth);

    // ---- the things
    void move(RunThing&);
    void walk(RunThing&);
    void roll(RunThing&);
    void leap(RunThing&);
    void swim(RunThing&);
    void pull(RunThing&);

    double owed = 0;
    bool slow = false, goalInSight = false, remembered = false;
    float touchStart = 0, runningTime = 0, unsupported = 0, hangs = 0, shield = 0, magnet = 0, ride = 0;
};
