// A level of the runner: what stands where, and how large it is to the touch. Levels are drawn as maps, see
// resources/runner. Lengths are points: x from the level's left end, y from the bottom of the screen.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

/// What the panda may touch. The rules of touch stand in Contacts.cpp, their looks in RunThings.cpp.
enum class RunKind : uint8_t {
    // ---- to stand on
    ground,
    cloud, // lands from above, lets through from below
    plank, // falls behind the runner
    mud,   // on the ground: slows down
    // ---- in the way
    box,
    cask,
    stump,
    stone,
    // ---- wake up when they come near
    rolling, // a stone
    fish,
    snake,
    lady,
    dinosaur,
    // ---- that carry or throw
    mushroom,
    fountain,
    turtle,
    ashore, // a turtle that has come to the bank: it carries nobody any more
    bell,
    // ---- to pick up
    banana,
    loose, // a banana of a bunch: it isn't there yet
    bunch,
    shield,
    magnet,
    bird,
    count
};

struct RunThing {
    RunKind kind{};
    bool round = false;                  // then halfWidth is its radius
    int8_t direction = -1;               // a walker's first steps: -1 towards the runner
    float x = 0, y = 0;                  // the middle of its body
    float halfWidth = 0, halfHeight = 0; // of its body
    float left = 0;                      // where it begins at first: things are ordered by it
    float range = 0;                     // how far a walker goes to either side

    // ---- What has become of it in this run
    bool touched = false, solid = false; // by the runner, and for them
    bool gone = false;
    float awake = -1; // seconds since it came near, or was first touched; below 0 it waits
    float home = 0;   // where it started: x of a walker and of a bunch's banana, y of a fish
    float fall = 0;   // points a second

    float right() const { return x + halfWidth; }
    float top() const { return y + halfHeight; }
};

struct RunLevel {
    static constexpr int count = 13;
    static constexpr float floor = 102; // the lowest ground's grass
    static constexpr float water = 42;  // under every gap

    std::vector<RunThing> things; // from left to right
    float goal = 0;               // x of the flag
    int bananas() const;

    /// From 1. What a damaged file lacks is missing; a level has ground and a flag in any case.
    static RunLevel read(int number);
    static RunLevel parse(std::string_view text);
};
