// How a ball falls through the jackpot's machine. It is reckoned from end to end when the player lets it go, and the
// screen shows it afterwards: so its prize is known at once, and every phone shows the same ball, whatever its frames
// are.
#pragma once

#include <vector>

#include "engine/core/Geometry.h"

/// What the ball meets, in points of the machine's window. The layout says where it stands (HardlyJackpotScene::table).
struct FallTable {
    struct Part {
        engine::Point at; // its middle
        engine::Size size;
    };
    engine::Size window;
    Part ball;                           // as it waits
    std::vector<Part> pegs, teeth;       // teeth point inwards from both sides
    std::vector<Part> pockets, dividers; // from left to right
    std::vector<Part> paddles;           // that swing round ...
    Part spinner;                        // ... this
};

struct Fall {
    struct Moment {
        engine::Point at;
        float turn;
    };
    struct Knock {
        engine::Seconds after; // the ball is free
        int peg;               // -1: something else
        float speed;           // points a second
    };
    std::vector<Moment> way; // one for each step of the world
    std::vector<Knock> knocks;
    int pocket = -1; // where it has come to rest; -1: nowhere
    int pushes = 0;  // it lay still, and the machine has shaken it

    engine::Seconds lasts() const;
    /// So long after the ball is free.
    Moment at(engine::Seconds) const;
};

/// `begins` is the machine's own time, by which its parts move; chance does the rest.
Fall fallThrough(const FallTable&, engine::Seconds begins);

// ---- what moves in the machine, by its own time
float paddlesTurn(engine::Seconds); // degrees
float spinnerTurn(engine::Seconds);
/// Of the cup's way along the foot, from -1 to 1; it begins at the left.
float cupPlace(engine::Seconds);
constexpr engine::Seconds cupTakes = 1.5f; // from end to end
