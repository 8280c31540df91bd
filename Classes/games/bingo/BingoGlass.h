// The glass of the bingo's machine. Its balls have weight, and air blows them about while the machine draws. What has
// been drawn is gone from it.
#pragma once

#include <memory>
#include <random>
#include <vector>

#include "engine/core/Node.h"
#include "engine/physics/World.h"

class BingoGlass : public engine::Node {
public:
    using Node::init;
    bool init(float itsRadius);

    /// These are in it now; who was there already stays where it is.
    void hold(const std::vector<int>& numbers);
    void blow(bool on) { blows = on; }

private:
    struct Ball {
        int number;
        int thing; // in the world
        engine::NodePtr node;
    };
    void put(Ball&, const engine::World::Motion&);
    void makeGlass();
    void move(engine::Seconds);
    void show() const;

    float wind(); // 0 to 1; its own chance, as the game's is for rules

    float radius = 0;
    std::minstd_rand gusts;
    std::unique_ptr<engine::World> world;
    std::vector<Ball> balls;
    engine::Seconds due = 0;
    bool blows = false;
};

/// A ball with its number, in the colour of its range.
engine::NodePtr bingoBall(int number);
int rangeOf(int number); // from 0
