// The maze itself: seven rows of ten cells under a hedge. The panda hops to any open one, and the hedge goes around it.
// Each hop costs a step. What it finds belongs to the player when it comes out with it; who goes on from an exit to the
// next maze, three in a row, takes all of it along, and may lose it there.
//
// These are the rules. Each hop, with what it finds, is stored before it is seen.
#pragma once

#include <array>
#include <vector>

#include "shell/GameItem.h"

namespace maze {

constexpr int columns = 10, rows = 7, cells = columns * rows;
constexpr int places = 6;             // for what is found
constexpr int inARow = 3, price = 30; // mazes in a row, and the tickets for them

enum class Phase {
    waits,  // for the start
    hops,   // is played
    stuck,  // no steps are left
    outside // the panda stands in the exit
};

/// What lies in a cell.
enum class Kind { floor, rock, stump, bamboo, coins, steps, card, pumpkin, exit };

inline bool isWall(Kind kind) {
    return kind == Kind::rock || kind == Kind::stump || kind == Kind::bamboo;
}

class Maze {
public:
    /// Goes on where the player has stopped; some cells hold something else then.
    Maze();

    Phase phase() const;
    int stage() const; // of the series, from 0
    int panda() const; // its cell
    /// It looks to the left.
    bool looksLeft() const;
    int steps() const;
    bool isOpen(int cell) const;
    /// As the player sees it; floor where something has been taken, or can't be seen yet.
    Kind at(int cell) const;
    /// The series so far.
    std::vector<Item> found() const;

    /// The tickets are taken by the first hop. False when there are too few.
    bool start();

    struct Hop {
        bool made = false;
        Kind found = Kind::floor;
        Item got{}; // nothing: a count of 0
        std::vector<int> opened;
    };
    /// Nothing is made of a hop to a wall, under the hedge or without a step.
    Hop hop(int cell);

    // ---- When it's stuck
    int stepsPrice() const; // in tickets, for `moreSteps`
    static constexpr int moreSteps = 5;
    bool buySteps();
    void giveUp();

    // ---- In the exit
    /// In coins: for going on, and in the last maze for having come so far.
    int bonus() const;
    bool isLast() const;
    /// With the bonus, into the next maze.
    void goOn();
    /// The player's from now on; the series is over.
    std::vector<Item> collect();

private:
    void lay();
    void endSeries();
    Item take(int cell);
    std::vector<int> uncover(int cell);

    std::array<Kind, cells> kinds{};
    bool ready = false; // for the first hop
};

} // namespace maze
